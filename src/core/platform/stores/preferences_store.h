#pragma once

#include "core/async/task.h"

#include <QVariant>

// Flags and small caches of this user of the machine. Never secrets.
class PreferencesStore : public KeptAlive {
public:
    // An invalid value when nothing is stored.
    virtual QVariant value(const QString& key) const = 0;

    // False when the change could not be stored; the former value then stays.
    virtual Task<bool> write(QString key, QVariant value) = 0;
    virtual Task<bool> remove(QString key) = 0;
};
