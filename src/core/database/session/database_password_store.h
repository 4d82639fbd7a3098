#pragma once

#include "core/platform/stores/secure_key_store.h"

// The one password of this installation's database files. It is made when it is first needed and
// never changes. Nobody removes it from the keyring, which may only seem to have none.
class DatabasePasswordStore : public KeptAlive {
public:
    explicit DatabasePasswordStore(std::shared_ptr<SecureKeyStore> secrets)
        : m_secrets(std::move(secrets))
    {
    }

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> readDatabasePassword();

    // Stores the new password before anybody gets it, so that no file is lost to an unknown one.
    Task<std::expected<QString, SecureKeyStoreError>> generateDatabasePassword();

    // Stores the password again when the keyring was reset since it was read: the files still have
    // it.
    Task<> restoreDatabasePassword();

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
    std::optional<QString> m_password; // the keyring may be locked when the next user signs in
};
