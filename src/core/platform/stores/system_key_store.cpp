#include "core/platform/stores/system_key_store.h"

#include "core/log/log.h"
#include "core/platform/stores/keyring.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

using Kind = KeyServiceRequest::Kind;

static const SecureKeyStoreError locked{u"the keyring is locked"_s};
static const QString unwanted = u"the user has no keyring and wants none"_s;

SystemKeyStore::SystemKeyStore(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
{
}

void SystemKeyStore::keepInMemory(const QString& reason)
{
    if (std::exchange(m_isInMemory, true))
        return;
    logWarning(u"SystemKeyStore: %1, so secrets are kept in memory and forgotten when the program "
               "ends"_s.arg(reason));
}

Task<> SystemKeyStore::completeOnceAnswered(MaybeAnswer answer, KeyServiceRequest request)
{
    const auto found = co_await askKeyService(request, m_clock);
    m_isUserAway = false;
    answer.completeOnce(found);
}

// Also finds out that there is no keyring, and nothing to wait for.
Task<std::expected<KeyServiceAnswer, SecureKeyStoreError>> SystemKeyStore::ask(
    KeyServiceRequest request)
{
    using namespace QKeychain;
    if ((m_isUserAway || !m_asksAgain.hasExpired())
        && co_await keyringState() == KeyringState::locked)
        co_return std::unexpected(locked);

    // The keyring's question may be hidden by a window: then the program goes on. What was asked
    // for is done when the user has answered.
    const MaybeAnswer first;
    std::ignore = completeOnceAnswered(first, request);
    const Subscription patience
        = m_clock->after(20s, [first] { first.completeOnce(std::nullopt); });
    const auto found = co_await first;
    if (!found) {
        m_isUserAway = true;
        if (co_await keyringState() == KeyringState::missing)
            keepInMemory(unwanted);
        co_return std::unexpected(locked);
    }
    const KeyServiceAnswer& answer = *found;

    // That nothing was found tells a writer that there is no keyring.
    if (answer.error == NoError || (answer.error == EntryNotFound && request.kind != Kind::write))
        co_return answer;

    // A service that refuses must not be mistaken for a missing one: its secrets are still there.
    m_isSilent = answer.error == NoBackendAvailable;
    const KeyringState state = m_isSilent ? KeyringState::unknown : co_await keyringState();
    if (state == KeyringState::unknown) {
        keepInMemory(u"no key service answers"_s);
    } else if (state == KeyringState::missing) {
        keepInMemory(unwanted);
    } else if (state == KeyringState::locked || answer.error == AccessDenied) {
        m_asksAgain.setRemainingTime(5s);
        co_return std::unexpected(locked);
    }
    co_return std::unexpected(SecureKeyStoreError(answer.message));
}

Task<std::expected<std::optional<QString>, SecureKeyStoreError>> SystemKeyStore::read(QString key)
{
    // One that was unlocked just now may have hidden the secret at first.
    for (int attempt = 0; attempt < 2 && !m_isInMemory; ++attempt) {
        const auto answer = co_await ask({Kind::read, key});
        if (m_isInMemory)
            break;
        if (!answer)
            co_return std::unexpected(answer.error());
        if (answer->error == QKeychain::NoError)
            co_return answer->secret;
        if (co_await mayHideSecret(key)) {
            m_asksAgain.setRemainingTime(5s);
            co_return std::unexpected(locked);
        }
    }
    const auto found = m_secrets.constFind(key);
    co_return found == m_secrets.constEnd() ? std::nullopt : std::optional(*found);
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::write(QString key, QString value)
{
    if (!m_isInMemory) {
        const auto answer = co_await ask({Kind::write, key, value});
        if (answer)
            co_return {};
        if (!m_isInMemory)
            co_return std::unexpected(answer.error());
    }
    m_secrets.insert(key, value);
    co_return {};
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::remove(QString key)
{
    m_secrets.remove(key);
    if (m_isInMemory) {
        if (m_isSilent)
            std::ignore = askKeyService({Kind::remove, key}, m_clock);
        co_return {};
    }
    const auto answer = co_await ask({Kind::remove, key});
    if (!answer && !m_isInMemory)
        co_return std::unexpected(answer.error());
    co_return {};
}

Task<bool> SystemKeyStore::isOpen()
{
    if (m_isInMemory)
        co_return !m_isSilent;
    co_return co_await keyringState() == KeyringState::open;
}

Task<bool> SystemKeyStore::isOpenAgain()
{
    if (m_isSilent && co_await keyringState() == KeyringState::open) {
        m_isInMemory = m_isSilent = false;
        m_secrets.clear();
    }
    co_return co_await isOpen();
}
