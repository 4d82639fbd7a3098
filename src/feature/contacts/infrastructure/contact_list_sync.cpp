#include "feature/contacts/infrastructure/contact_list_sync.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

ContactListSync::ContactListSync(std::shared_ptr<QVClient> client,
    std::shared_ptr<ContactListService> service, std::shared_ptr<ContactStore> store,
    std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_service(std::move(service))
    , m_store(std::move(store))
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
        m_client->authState.subscribe([this](QVAuthState state) {
            m_retry = {};
            m_retryDelay = 10s;
            if (state == QVAuthState::authenticated)
                request(std::nullopt);
        }),
    };
}

void ContactListSync::request(std::optional<qint64> announcedVersion)
{
    if (announcedVersion)
        m_announced = std::max(m_announced, *announcedVersion);
    else
        m_isWanted = true;
    if (!m_isRunning)
        std::ignore = run();
}

Task<> ContactListSync::run()
{
    m_isRunning = true;
    bool hasSucceeded = true;
    while (hasSucceeded) {
        const qint64 stored = (co_await m_store->listVersion()).value_or(0);
        if (!std::exchange(m_isWanted, false) && m_announced <= stored)
            break;
        try {
            hasSucceeded = co_await syncOnce();
        } catch (const DatabaseError& error) { // such as a full disk, on which the old list stays
            logWarning(QStringLiteral("ContactListSync: ") + QString::fromUtf8(error.what()));
            hasSucceeded = false;
        }
    }
    m_isRunning = false;
    if (hasSucceeded) {
        m_retryDelay = 10s;
    } else if (m_client->authState.value() == QVAuthState::authenticated) {
        m_retry = m_clock->after(m_retryDelay, [this] { request(std::nullopt); });
        m_retryDelay *= 2;
    }
}

// Either the whole list or what has changed since the stored one.
Task<bool> ContactListSync::syncOnce()
{
    std::optional<ApiFailure> failure;
    const std::optional<qint64> stored = co_await m_store->listVersion();
    if (!stored) {
        const ApiResult<ContactList> list = co_await m_service->fetchContactList();
        if (list)
            co_await m_store->replaceList(*list);
        else
            failure = list.error();
    } else {
        const ApiResult<ContactListChanges> changes
            = co_await m_service->fetchContactListChanges(*stored);
        if (changes && changes->version > *stored)
            co_await m_store->applyChanges(*changes);
        else if (!changes)
            failure = changes.error();
    }
    if (failure) {
        logWarning(QStringLiteral("ContactListSync: the list can't be had: ")
            + QString::fromUtf8(failure->error->what()));
    }
    co_return !failure;
}
