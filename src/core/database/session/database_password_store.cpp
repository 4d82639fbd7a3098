#include "core/database/session/database_password_store.h"

#include <QRandomGenerator>

static const auto passwordKey = QStringLiteral("database_password");

Task<std::expected<std::optional<QString>, SecureKeyStoreError>>
DatabasePasswordStore::readDatabasePassword()
{
    return m_secrets->read(passwordKey);
}

Task<std::expected<QString, SecureKeyStoreError>> DatabasePasswordStore::generateDatabasePassword()
{
    // 33 characters from '?' to '_', without any quote.
    QString password(128, Qt::Uninitialized);
    for (QChar& character : password)
        character = QChar('?' + QRandomGenerator::system()->bounded(33));

    const auto stored = co_await m_secrets->write(passwordKey, password);
    if (!stored)
        co_return std::unexpected(stored.error());
    if (!m_secrets->isLasting()) {
        std::ignore = co_await m_secrets->remove(passwordKey); // the next user must not get it
        co_return std::unexpected(SecureKeyStoreError{QStringLiteral("it would be forgotten")});
    }
    co_return password;
}
