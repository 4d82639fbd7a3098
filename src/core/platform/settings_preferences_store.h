#pragma once

#include "core/platform/preferences_store.h"

#include <QMap>
#include <QThreadPool>

// Preferences in a settings file, which is read once and written off the UI thread.
class SettingsPreferencesStore : public PreferencesStore {
public:
    explicit SettingsPreferencesStore(const QString& file);

    QVariant value(const QString& key) const override { return m_values.value(key); }
    Task<bool> write(QString key, QVariant value) override;
    Task<bool> remove(QString key) override;

private:
    QString m_file;
    QMap<QString, QVariant> m_values;
    QThreadPool m_writer; // one thread keeps the order; its end waits for the last write
};
