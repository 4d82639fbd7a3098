#pragma once

#include "core/async/task.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// An error of the system's key storage.
struct SecureKeyStoreError {
    QString message;

    bool operator==(const SecureKeyStoreError&) const = default;
};

// Stores secrets for the current user of the computer, in the system's key storage.
class SecureKeyStore : public KeptAlive {
public:
    // Returns null if the key isn't stored.
    virtual Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) = 0;
    virtual Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) = 0;
    virtual Task<std::expected<void, SecureKeyStoreError>> remove(QString key) = 0;

    // Whether secrets can be read without asking the user for a password.
    virtual Task<bool> isOpen() { co_return true; }

    // Like isOpen(), but if the key service didn't respond earlier, tries it again first. This may
    // drop the secrets that are kept in memory, so no user may be signed in.
    virtual Task<bool> retryAndCheckOpen() { return isOpen(); }

    // False if new secrets are lost when the program ends.
    virtual bool isPersistent() const { return true; }
};
