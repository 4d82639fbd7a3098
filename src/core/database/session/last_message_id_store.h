#pragma once

#include "core/platform/stores/secure_key_store.h"

// Stores the id of the newest message that this installation has for each user. The login contains
// this id, and the server sends only later messages.
class LastMessageIdStore : public KeptAlive {
public:
    explicit LastMessageIdStore(std::shared_ptr<SecureKeyStore> secrets)
        : m_secrets(std::move(secrets))
    {
    }

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> readLastMessageId(
        quint32 userNumber);
    Task<std::expected<void, SecureKeyStoreError>> writeLastMessageId(
        quint32 userNumber, QString messageId);
    Task<std::expected<void, SecureKeyStoreError>> deleteLastMessageId(quint32 userNumber);

    // False if the keyring is locked, so that the desktop would ask the user for its password.
    Task<bool> isOpen() { return m_secrets->isOpen(); }

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
};
