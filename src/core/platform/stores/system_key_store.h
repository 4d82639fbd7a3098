#pragma once

#include "core/async/race.h"
#include "core/platform/stores/key_service.h"
#include "core/platform/stores/secure_key_store.h"

#include <QDeadlineTimer>
#include <QMap>

// Secrets in the desktop's key service. Where there is none, or one that hangs, they live in memory
// until the program ends and never reach the disk.
class SystemKeyStore : public SecureKeyStore {
public:
    explicit SystemKeyStore(std::shared_ptr<Clock> clock);

    Task<std::expected<std::optional<QString>, SecureKeyStoreError>> read(QString key) override;
    Task<std::expected<void, SecureKeyStoreError>> write(QString key, QString value) override;
    Task<std::expected<void, SecureKeyStoreError>> remove(QString key) override;
    Task<bool> isOpen() override;
    Task<bool> isOpenAgain() override;
    bool isLasting() const override { return !m_isInMemory; }

private:
    using MaybeAnswer = OnceCompleter<std::optional<KeyServiceAnswer>>;

    Task<std::expected<KeyServiceAnswer, SecureKeyStoreError>> ask(KeyServiceRequest request);
    Task<> completeOnceAnswered(MaybeAnswer answer, KeyServiceRequest request);
    void keepInMemory(const QString& reason);

    std::shared_ptr<Clock> m_clock;
    bool m_isInMemory = false;
    bool m_isSilent = false; // the service, which may still hold secrets
    QDeadlineTimer m_asksAgain; // who has just left the keyring locked isn't asked at once
    bool m_isUserAway = false; // and leaves a question open
    QMap<QString, QString> m_secrets;
};
