/*
 * Keeps one entry per user in the secure key store and hands the store's results, errors included,
 * straight to the caller.
 */
#include "core/database/session/last_message_id_store.h"

static QString lastMessageIdKey(quint32 userNumber)
{
    // User 12345 gets "last_message_id_12345". With another format, ids that are already stored
    // would no longer be found.
    return QStringLiteral("last_message_id_%1").arg(userNumber);
}

Task<std::expected<std::optional<QString>, SecureKeyStoreError>>
LastMessageIdStore::readLastMessageId(quint32 userNumber)
{
    return m_secrets->read(lastMessageIdKey(userNumber));
}

Task<std::expected<void, SecureKeyStoreError>> LastMessageIdStore::writeLastMessageId(
    quint32 userNumber, QString messageId)
{
    return m_secrets->write(lastMessageIdKey(userNumber), messageId);
}

Task<std::expected<void, SecureKeyStoreError>> LastMessageIdStore::deleteLastMessageId(
    quint32 userNumber)
{
    return m_secrets->remove(lastMessageIdKey(userNumber));
}
