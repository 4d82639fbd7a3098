#pragma once

#include "core/platform/secure_key_store.h"

#include <QDeadlineTimer>
#include <QMap>

namespace QKeychain {
class Job;
}

// Secrets in the desktop's key service. Where there is none, they live in memory until the program
// ends and never reach the disk.
class SystemKeyStore : public SecureKeyStore {
public:
    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) override;
    Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) override;
    Task<std::expected<void, SecureKeyStoreError>> remove(QString key) override;
    bool isLasting() const override { return !m_isInMemory; }

private:
    bool isInMemory(const QKeychain::Job& failed);
    void keepInMemory(const QString& reason);

    bool m_isInMemory = false;
    QDeadlineTimer m_asksAgain; // who has just left the keyring locked isn't asked at once
    QMap<QString, QString> m_secrets;
};
