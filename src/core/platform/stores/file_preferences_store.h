#pragma once

#include "core/platform/stores/preferences_store.h"

#include <QThreadPool>

// Stores preferences in a file. It is read once, by the constructor, and written in a background
// thread.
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
    QVariantMap m_stored; // the file's values; after the constructor only used by m_writer
    QThreadPool m_writer; // one thread keeps the writes in order; its destructor waits for them
};
