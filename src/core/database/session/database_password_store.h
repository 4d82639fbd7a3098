#pragma once

#include "core/platform/stores/secure_key_store.h"

// The password for all database files of this installation. It is created when it is first needed.
// It never changes, even if the keyring seems to be empty for a while.
class DatabasePasswordStore : public KeptAlive {
public:
    explicit DatabasePasswordStore(std::shared_ptr<SecureKeyStore> secrets)
        : m_secrets(std::move(secrets))
    {
    }

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> readDatabasePassword();

    // Returns the password only after it is stored. A file with a lost password couldn't be opened
    // again.
    Task<std::expected<QString, SecureKeyStoreError>> generateDatabasePassword();

    // Stores the password again if the keyring has been reset, because the files are still
    // encrypted with it.
    Task<> restoreDatabasePassword();

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
    std::optional<QString> m_password; // for the next sign-in, when the keyring may be locked
};
