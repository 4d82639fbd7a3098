#pragma once

#include "core/async/task.h"

#include <QVariant>

// Stores flags and small caches for the current user of the computer. Not for secrets.
class PreferencesStore : public KeptAlive {
public:
    // Returns an invalid value if the key isn't stored.
    virtual QVariant value(const QString& key) const = 0;

    // Return false if the change could not be stored. value() then still returns the old value.
    virtual Task<bool> write(QString key, QVariant value) = 0;
    virtual Task<bool> remove(QString key) = 0;

    // For a value that must not come back, such as the automatic sign-in after a sign-out: removes
    // it even if the disk is full.
    virtual Task<bool> removeForGood(QString key) { return remove(key); }
};
