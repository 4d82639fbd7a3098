#pragma once

#include "core/platform/stores/secure_key_store.h"

// The newest message that this installation holds for each user. Its id goes to the server at
// login, which then sends only later ones.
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

    // Whether the user isn't asked for a password first.
    Task<bool> isOpen() { return m_secrets->isOpen(); }

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
};
