#pragma once

#include "core/async/race.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/stores/secure_key_store.h"

#include <QMap>

struct KeyringRequest;
struct KeyringAccess;

// Stores secrets in the desktop's keyring. If there is none, or it doesn't respond, they are kept
// in memory until the program ends and never written to the disk.
class SystemKeyStore : public SecureKeyStore {
public:
    SystemKeyStore(std::shared_ptr<Clock> clock, std::shared_ptr<AppLifecycleHolder> lifecycle);

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) override;
    Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) override;
    Task<std::expected<void, SecureKeyStoreError>> remove(QString key) override;
    Task<bool> isOpen() override;
    Task<bool> retryAndCheckOpen() override;
    bool isPersistent() const override { return m_storage == Storage::keyring; }

private:
    enum class Storage : std::uint8_t {
        keyring,
        memory, // the user has no keyring and didn't create one
        memoryForNow, // the keyring doesn't respond, but may contain secrets
    };

    // The secret, null if there is none, or an error.
    using Answer = std::expected<std::optional<QString>, SecureKeyStoreError>;

    Task<Answer> ask(std::shared_ptr<KeyringRequest> request);
    Task<> useKeyring(std::shared_ptr<KeyringRequest> request, Promise<Answer> answer);
    void keepInMemory(Storage storage, const KeyringRequest& request);

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<KeyringAccess> m_access;
    Subscription m_windowOpening;
    Storage m_storage = Storage::keyring;
    quint64 m_lastBeforeRetry = 0; // number of the last request before the keyring was found again
    QMap<QString, QString> m_secrets; // only used if m_storage isn't `keyring`
};
