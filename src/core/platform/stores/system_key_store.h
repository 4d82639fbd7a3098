#pragma once

#include "core/async/race.h"
#include "core/platform/stores/secure_key_store.h"

#include <QMap>

struct KeyringRequest;
struct KeyringTurns;

// Secrets in the desktop's keyring. Where there is none, or one that hangs, they live in memory
// until the program ends and never reach the disk.
class SystemKeyStore : public SecureKeyStore {
public:
    explicit SystemKeyStore(std::shared_ptr<Clock> clock);

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) override;
    Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) override;
    Task<std::expected<void, SecureKeyStoreError>> remove(QString key) override;
    Task<bool> isOpen() override;
    Task<bool> isOpenAgain() override;
    bool isLasting() const override { return m_place == Place::keyring; }

private:
    enum class Place : std::uint8_t {
        keyring,
        memory, // the user has no keyring and wants none
        memoryForNow, // no key service answers, but one may still hold secrets
    };

    // What the keyring says: a secret, nothing, or why it can't tell.
    using Answer = std::expected<std::optional<QString>, SecureKeyStoreError>;

    Task<Answer> ask(std::shared_ptr<KeyringRequest> request);
    Task<> visitKeyring(std::shared_ptr<KeyringRequest> request, Promise<Answer> answer);
    void keepInMemory(Place place);

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<KeyringTurns> m_turns;
    Place m_place = Place::keyring;
    QMap<QString, QString> m_secrets; // while they are in memory
};
