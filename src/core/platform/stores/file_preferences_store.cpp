#include "core/platform/stores/file_preferences_store.h"

#include "core/async/background.h"
#include "core/log/log.h"
#include "core/platform/files/replace_file.h"

#include <QJsonDocument>

// An invalid value removes the key.
static void change(QVariantMap& values, const QString& key, const QVariant& value)
{
    if (value.isValid())
        values.insert(key, value);
    else
        values.remove(key);
}

FilePreferencesStore::FilePreferencesStore(const QString& file)
    : m_file(file)
{
    m_writer.setMaxThreadCount(1);
    QFile stored(file);
    if (stored.open(QFile::ReadOnly)) {
        const QJsonDocument values = QJsonDocument::fromJson(stored.readAll());
        if (!values.isObject())
            logWarning(
                QStringLiteral("The preferences are reset because this file is damaged: ") + file);
        m_stored = values.toVariant().toMap();
    }
    m_values = m_stored;
}

bool FilePreferencesStore::store(const QString& key, const QVariant& value)
{
    QVariantMap next = m_stored;
    change(next, key, value);
    if (next == m_stored && !m_isFileMissing)
        return true;
    if (!replaceFile(m_file, QJsonDocument::fromVariant(next).toJson()))
        return false;
    m_stored = next;
    m_isFileMissing = false;
    return true;
}

// Deleting the file works on a full disk, and frees the space for a new one. If another program
// takes that space, the remaining values are only in memory until the next change is stored.
bool FilePreferencesStore::storeInNewFile(const QString& removedKey)
{
    QFile::remove(m_file);
    if (QFile::exists(m_file))
        return false;
    m_stored.remove(removedKey);
    m_isFileMissing = !replaceFile(m_file, QJsonDocument::fromVariant(m_stored).toJson());
    return true;
}

Task<bool> FilePreferencesStore::write(QString key, QVariant value)
{
    if (!co_await runInBackground([=, this] { return store(key, value); }, &m_writer)) {
        logError(QStringLiteral("FilePreferencesStore - can't write ") + m_file);
        co_return false;
    }
    change(m_values, key, value);
    co_return true;
}

Task<bool> FilePreferencesStore::remove(QString key)
{
    return write(key, {});
}

Task<bool> FilePreferencesStore::removeForGood(QString key)
{
    if (co_await remove(key))
        co_return true;
    if (!co_await runInBackground([=, this] { return storeInNewFile(key); }, &m_writer))
        co_return false;
    m_values.remove(key);
    co_return true;
}
