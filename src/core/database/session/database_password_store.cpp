/*
 * Reads, creates and restores the one password of the database files. A copy in memory, once set,
 * answers later reads without the keyring and can be stored again. isPersistent() is asked again
 * after an await, so that a change in the meantime counts.
 */
#include "core/database/session/database_password_store.h"

#include <QRandomGenerator>

static const auto passwordKey = QStringLiteral("database_password");

Task<std::expected<std::optional<QString>, SecureKeyStoreError>>
DatabasePasswordStore::readDatabasePassword()
{
    if (m_password)
        co_return m_password;
    const auto stored = co_await m_secrets->read(passwordKey);
    if (!stored)
        co_return std::unexpected(stored.error());
    // If the store isn't persistent, the result is empty even when a value was read.
    if (m_secrets->isPersistent())
        m_password = *stored;
    co_return m_password;
}

Task<> DatabasePasswordStore::restoreDatabasePassword()
{
    if (!m_password || !m_secrets->isPersistent())
        co_return;
    const auto stored = co_await m_secrets->read(passwordKey);
    // Only a read that succeeded and found nothing leads to a write. An error doesn't show that
    // the password is gone.
    if (stored && !*stored && m_secrets->isPersistent())
        std::ignore = co_await m_secrets->write(passwordKey, *m_password);
}

Task<std::expected<QString, SecureKeyStoreError>> DatabasePasswordStore::generateDatabasePassword()
{
    const SecureKeyStoreError forgotten{QStringLiteral("it would be forgotten")};
    if (!m_secrets->isPersistent())
        co_return std::unexpected(forgotten);

    // The 33 characters from '?' to '_' include no quotes.
    QString password(128, Qt::Uninitialized);
    for (QChar& character : password)
        character = QChar('?' + QRandomGenerator::system()->bounded(33));

    const auto stored = co_await m_secrets->write(passwordKey, password);
    if (!stored)
        co_return std::unexpected(stored.error());
    if (!m_secrets->isPersistent())
        co_return std::unexpected(forgotten);
    // Kept only now, so that a failed attempt leaves no password in memory.
    m_password = password;
    co_return password;
}
