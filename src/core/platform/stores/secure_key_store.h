#pragma once

#include "core/async/task.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// Why the system's key storage did not do what it was asked for.
struct SecureKeyStoreError {
    QString message;

    bool operator==(const SecureKeyStoreError&) const = default;
};

// Secrets of this user of the machine, kept by the system's own key storage.
class SecureKeyStore : public KeptAlive {
public:
    // Nothing when the key isn't stored.
    virtual Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) = 0;
    virtual Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) = 0;
    virtual Task<std::expected<void, SecureKeyStoreError>> remove(QString key) = 0;

    // Whether it answers without asking the user for a password first.
    virtual Task<bool> isOpen() { co_return true; }

    // For when nobody is signed in: one that was given up because it didn't answer may do so now.
    virtual Task<bool> isOpenAgain() { return isOpen(); }

    // False when what is written now ends with the program.
    virtual bool isLasting() const { return true; }
};
