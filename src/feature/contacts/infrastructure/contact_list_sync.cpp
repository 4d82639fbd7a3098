#include "feature/contacts/infrastructure/contact_list_sync.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

static constexpr std::chrono::seconds maxPause = 5min;

ContactListSync::ContactListSync(std::shared_ptr<QVClient> client,
    std::shared_ptr<ContactListService> service, std::shared_ptr<ContactStore> store,
    std::shared_ptr<LanguageRepository> languages, std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_service(std::move(service))
    , m_store(std::move(store))
    , m_languages(std::move(languages))
    , m_clock(std::move(clock))
{
}

Subscription ContactListSync::start()
{
    return {
        m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
            if (const auto* changed = std::get_if<QVServerContactListChangedMessage>(&packet))
                request(changed->number);
        }),
        m_client->live.number.subscribe([this](int connection) {
            m_retry = {};
            m_retryDelay = 10s;
            if (connection != 0)
                request(std::nullopt);
        }),
        m_languages->watchInterfaceLanguage().subscribe(
            [this, isChange = false](InterfaceLanguage) mutable {
                if (std::exchange(isChange, true) && m_client->live.isConnected())
                    request(std::nullopt);
            }),
        m_store->watchListVersion().subscribe(
            [this, wasStored = false](const std::optional<qint64>& version) mutable {
                const bool isLost = std::exchange(wasStored, version.has_value()) && !version;
                if (isLost) // a damaged database has been replaced
                    request(std::nullopt);
            },
            [](const std::exception_ptr&) {}), // run() logs the same error
    };
}

void ContactListSync::request(std::optional<qint64> announcedVersion)
{
    if (!announcedVersion) {
        m_isRequested = true;
    } else if (*announcedVersion > m_announcedVersion) {
        m_announcedVersion = *announcedVersion;
        m_retryDelay = 10s;
    }
    if (!m_isRunning)
        std::ignore = run();
}

Task<> ContactListSync::run()
{
    m_isRunning = true;
    bool hasSucceeded = true;
    while (hasSucceeded) {
        try {
            const qint64 stored = (co_await m_store->listVersion()).value_or(0);
            if (!std::exchange(m_isRequested, false) && m_announcedVersion <= stored)
                break;
            const qint64 expected = m_announcedVersion; // may grow during syncOnce()
            // The service may not have the announced version yet.
            hasSucceeded = co_await syncOnce() >= expected;
        } catch (const std::exception& error) { // such as a full disk; the old list is kept
            logWarning(QStringLiteral("The contact list can't be stored: ")
                + QString::fromUtf8(error.what()));
            hasSucceeded = false;
        }
    }
    m_isRunning = false;
    if (hasSucceeded) {
        m_retryDelay = 10s;
    } else if (m_client->live.isConnected()) {
        m_retry = m_clock->after(m_retryDelay, [this] { request(std::nullopt); });
        m_retryDelay = std::min(2 * m_retryDelay, maxPause);
    }
}

static std::nullopt_t reportFailure(const ApiFailure& failure)
{
    logWarning(QStringLiteral("The contact list can't be fetched: ")
        + QString::fromUtf8(failure.error->what()));
    return std::nullopt;
}

// Fetches the whole list, or only the changes if a list is stored.
Task<std::optional<qint64>> ContactListSync::syncOnce()
{
    const std::optional<qint64> stored = co_await m_store->listVersion();
    if (!stored) {
        const ApiResult<ContactList> list = co_await m_service->fetchContactList();
        if (!list)
            co_return reportFailure(list.error());
        co_await m_store->replaceList(*list);
        co_return list->version;
    }
    const ApiResult<ContactListChanges> changes
        = co_await m_service->fetchContactListChanges(*stored);
    if (!changes)
        co_return reportFailure(changes.error());
    if (changes->version <= *stored)
        co_return stored;
    co_await m_store->applyChanges(*changes);
    co_return changes->version;
}
