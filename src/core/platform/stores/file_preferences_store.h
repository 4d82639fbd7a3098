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
    Task<bool> removeForGood(QString key) override;

private:
    bool store(const QString& key, const QVariant& value);
    bool storeInNewFile(const QString& removedKey);

    const QString m_file;
    QVariantMap m_values;
    // The file's values. After the constructor, only m_writer uses these members.
    QVariantMap m_stored;
    bool m_isFileMissing = false; // after removeForGood() on a full disk

    QThreadPool m_writer; // one thread keeps the writes in order; its destructor waits for them
};
