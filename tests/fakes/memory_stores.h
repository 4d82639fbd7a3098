/*
 * Keeps preferences and secrets in maps, so that tests can prepare and inspect them directly. With
 * `failing` set, changes are refused and the maps stay as they were. The key store then refuses
 * reads as well, while preferences can still be read.
 */
#pragma once

#include "core/async/race.h"
#include "core/platform/stores/preferences_store.h"
#include "core/platform/stores/secure_key_store.h"

#include <QMap>

class MemoryPreferencesStore : public PreferencesStore {
public:
    QVariant value(const QString& key) const override { return values.value(key); }

    Task<bool> write(QString key, QVariant value) override
    {
        if (!failing)
            values.insert(key, value);
        co_return !failing;
    }

    Task<bool> remove(QString key) override
    {
        if (!failing)
            values.remove(key);
        co_return !failing;
    }

    QMap<QString, QVariant> values;
    bool failing = false;
};

class MemoryKeyStore : public SecureKeyStore {
public:
    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) override
    {
        /* Counts reads that wait or fail as well. */
        ++reads;
        /* Waits on a copy, so the test may reset `busyUntil` meanwhile. `failing` is checked
           afterwards, which lets the test decide the outcome during the wait. */
        if (busyUntil)
            co_await Promise(*busyUntil);
        if (failing)
            co_return std::unexpected(SecureKeyStoreError{QStringLiteral("locked")});
        const auto found = secrets.constFind(key);
        /* A missing key is a success with nullopt, unlike a locked store, which is an error. */
        co_return found == secrets.constEnd() ? std::nullopt : std::optional(*found);
    }

    Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) override
    {
        if (failing)
            co_return std::unexpected(SecureKeyStoreError{QStringLiteral("locked")});
        secrets.insert(key, value);
        co_return std::expected<void, SecureKeyStoreError>();
    }

    Task<std::expected<void, SecureKeyStoreError>> remove(QString key) override
    {
        if (failing)
            co_return std::unexpected(SecureKeyStoreError{QStringLiteral("locked")});
        secrets.remove(key);
        co_return std::expected<void, SecureKeyStoreError>();
    }

    Task<bool> isOpen() override { co_return !failing; }
    /* Only reported: the secrets are in memory either way. */
    bool isPersistent() const override { return lasting; }

    QMap<QString, QString> secrets;
    int reads = 0;
    std::optional<Promise<bool>> busyUntil;
    bool failing = false;
    bool lasting = true;
};
