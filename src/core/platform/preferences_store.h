#pragma once

#include "core/async/task.h"

#include <QVariant>

// Flags and small caches of this user of the machine. Never secrets.
class PreferencesStore : public KeptAlive {
public:
    // An invalid value when nothing is stored.
    virtual QVariant value(const QString& key) const = 0;

    // False when the change could not be stored; the former value then stays.
    virtual Task<bool> write(const QString& key, const QVariant& value) = 0;
    virtual Task<bool> remove(const QString& key) = 0;
};
