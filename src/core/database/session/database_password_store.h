#pragma once

#include "core/platform/stores/secure_key_store.h"

// The one password of this installation's database files. It is made when it is first needed and
// never changes.
class DatabasePasswordStore : public KeptAlive {
public:
    explicit DatabasePasswordStore(std::shared_ptr<SecureKeyStore> secrets)
        : m_secrets(std::move(secrets))
    {
    }

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> readDatabasePassword();

    // Stores the new password before anybody gets it, so that no file is lost to an unknown one.
    Task<std::expected<QString, SecureKeyStoreError>> generateDatabasePassword();

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
};
