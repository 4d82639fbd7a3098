#include "core/platform/stores/system_key_store.h"

#include "core/log/log.h"
#include "core/platform/stores/key_service.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

using Kind = KeyServiceRequest::Kind;

static const SecureKeyStoreError locked{u"the keyring is locked"_s};

SystemKeyStore::SystemKeyStore(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
{
}

bool SystemKeyStore::isInMemory(const KeyServiceAnswer& failed)
{
    using namespace QKeychain;
    // A service that refuses must not be mistaken for a missing one: its secrets are still there.
    const bool isMissing = failed.error == NoBackendAvailable || failed.error == NotImplemented
        || (failed.error == OtherError && !hasKeyService());
    if (isMissing)
        keepInMemory(u"no key service answers"_s);
    return m_isInMemory;
}

void SystemKeyStore::keepInMemory(const QString& reason)
{
    if (std::exchange(m_isInMemory, true))
        return;
    logWarning(u"SystemKeyStore: %1, so secrets are kept in memory and forgotten when the program "
               "ends"_s.arg(reason));
}

Task<std::expected<std::optional<QString>, SecureKeyStoreError>> SystemKeyStore::read(QString key)
{
    if (!m_asksAgain.hasExpired())
        co_return std::unexpected(locked);
    if (!m_isInMemory) {
        const auto answer = co_await askKeyService({Kind::read, key}, m_clock);
        if (answer.error == QKeychain::NoError)
            co_return answer.secret;
        if (answer.error == QKeychain::EntryNotFound) {
            if (!co_await isLocked(key))
                co_return std::nullopt;
            m_asksAgain.setRemainingTime(5s);
            co_return std::unexpected(locked);
        }
        if (!isInMemory(answer))
            co_return std::unexpected(SecureKeyStoreError(answer.message));
    }
    const auto found = m_secrets.constFind(key);
    co_return found == m_secrets.constEnd() ? std::nullopt : std::optional(*found);
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::write(QString key, QString value)
{
    if (!m_isInMemory) {
        const auto answer = co_await askKeyService({Kind::write, key, value}, m_clock);
        if (answer.error == QKeychain::NoError)
            co_return {};
        if (!isInMemory(answer)) {
            if (!co_await isWithoutKeyring())
                co_return std::unexpected(SecureKeyStoreError(answer.message));
            keepInMemory(u"the user has no keyring and wants none"_s);
        }
    }
    m_secrets.insert(key, value);
    co_return {};
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::remove(QString key)
{
    if (!m_asksAgain.hasExpired())
        co_return std::unexpected(locked);
    if (!m_isInMemory) {
        const auto answer = co_await askKeyService({Kind::remove, key}, m_clock);
        if (answer.error == QKeychain::NoError || answer.error == QKeychain::EntryNotFound)
            co_return {};
        if (!isInMemory(answer))
            co_return std::unexpected(SecureKeyStoreError(answer.message));
    }
    m_secrets.remove(key);
    co_return {};
}
