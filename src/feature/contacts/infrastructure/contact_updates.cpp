/*
 * Passes the server's packets about people on to the directory and the store. Both kinds of
 * presence packet go through `setPresence` and reach the directory at once. Profile versions are
 * gathered in `m_versionsToStore` instead, and a timer hands them to the store in one call.
 */
#include "feature/contacts/infrastructure/contact_updates.h"

#include "core/messaging/protocol/presence_codes.h"

using namespace std::chrono_literals;

ContactUpdates::ContactUpdates(std::shared_ptr<QVClient> client,
    std::shared_ptr<ContactDirectory> directory, std::shared_ptr<ContactStore> store,
    std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_directory(std::move(directory))
    , m_store(std::move(store))
    , m_clock(std::move(clock))
{
    m_streams.push_back(m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (const auto* changed = std::get_if<QVServerContactStatusChangeMessage>(&packet))
            setPresence(*changed);
        else if (const auto* initial = std::get_if<QVServerNotifyMessage>(&packet))
            setPresence(*initial);
        else if (const auto* profiles = std::get_if<QVServerExtendedStatusMessage>(&packet))
            storeVersions(*profiles);
    }));
    // Without a connection, the contacts' presence is unknown.
    m_streams.push_back(m_client->live.number.subscribe([this](int connection) {
        if (connection == 0)
            m_directory->forgetPresences();
    }));
}

void ContactUpdates::setPresence(const StatusRecord& status) const
{
    m_directory->setPresence(QString::number(status.qvNumber),
        {presenceFromProtocolStatus(status.status), status.description, status.capabilities});
}

// All other parts of a profile are stored as "unknown".
static QString kindOf(const QString& part)
{
    // A part such as "nick" becomes "unknown", so several entries of one person can end up with
    // the same kind.
    static const QStringList known{
        QStringLiteral("pubdir"), QStringLiteral("avatar"), QStringLiteral("bot")};
    return known.contains(part) ? part : QStringLiteral("unknown");
}

void ContactUpdates::storeVersions(const QVServerExtendedStatusMessage& profiles)
{
    for (const ExtendedStatusRecord& record : profiles.records) {
        // `m_seen` must be asked before the number is inserted below. If a number comes twice in
        // one packet, the first record has `isFirstOfSession` true and the second false.
        ProfileVersions person{.number = QString::number(record.qvNumber),
            .isFirstOfSession = !m_seen.contains(record.qvNumber)};
        m_seen.insert(record.qvNumber);
        for (const ExtendedStatusEntry& entry : record.entries)
            person.parts.push_back({kindOf(entry.key), entry.flags, entry.value});
        m_versionsToStore.push_back(std::move(person));
    }
    m_storing = m_clock->after(0ms, [this] {
        // `std::exchange` leaves an empty list behind, so a record is handed over once and later
        // ones start a new batch.
        std::ignore = m_store->storeProfileVersions(std::exchange(m_versionsToStore, {}));
    });
}
