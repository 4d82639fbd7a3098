#include "core/platform/settings_preferences_store.h"

#include "core/log/log.h"

#include "core/async/background.h"
#include <QSettings>

// An invalid value removes the key.
static void change(QSettings& settings, const QString& key, const QVariant& value)
{
    if (value.isValid())
        settings.setValue(key, value);
    else
        settings.remove(key);
    settings.sync();
}

static bool store(const QString& file, const QString& key, const QVariant& value)
{
    QSettings settings(file, QSettings::IniFormat);
    const QVariant former = settings.value(key);
    change(settings, key, value);
    if (settings.status() != QSettings::AccessError)
        return true;
    // Otherwise the next successful write would bring the change to the disk after all.
    change(settings, key, former);
    return false;
}

SettingsPreferencesStore::SettingsPreferencesStore(const QString& file)
    : m_file(file)
{
    m_writer.setMaxThreadCount(1);
    const QSettings settings(file, QSettings::IniFormat);
    for (const QString& key : settings.allKeys())
        m_values.insert(key, settings.value(key));
}

Task<bool> SettingsPreferencesStore::write(QString key, QVariant value)
{
    if (!co_await runInBackground(
            [=, file = m_file] { return store(file, key, value); }, &m_writer)) {
        logError(QStringLiteral("SettingsPreferencesStore - can't write ") + m_file);
        co_return false;
    }
    if (value.isValid())
        m_values.insert(key, value);
    else
        m_values.remove(key);
    co_return true;
}

Task<bool> SettingsPreferencesStore::remove(QString key)
{
    return write(key, {});
}
