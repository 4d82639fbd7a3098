#pragma once

#include "core/platform/stores/preferences_store.h"

#include <QThreadPool>

// Preferences in a file, which is read once and written off the UI thread.
class FilePreferencesStore : public PreferencesStore {
public:
    explicit FilePreferencesStore(const QString& file);

    QVariant value(const QString& key) const override { return m_values.value(key); }
    Task<bool> write(QString key, QVariant value) override;
    Task<bool> remove(QString key) override;

private:
    bool store(const QString& key, const QVariant& value);

    const QString m_file;
    QVariantMap m_values;
    QVariantMap m_stored; // the same on the writer's thread, which may be ahead
    QThreadPool m_writer; // one thread keeps the order; its end waits for the last write
};
