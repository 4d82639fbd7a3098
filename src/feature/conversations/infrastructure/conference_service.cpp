/*
 * Turns the server's packets about groups into changes of the local stores. A packet with the full
 * info is saved at once, while a membership change only leads to a delayed request for the full
 * state. A group reported as created goes into the list of conversations.
 */
#include "feature/conversations/infrastructure/conference_service.h"

#include "core/messaging/protocol/hex_id.h"

using namespace std::chrono_literals;

static ConferenceInfo toConferenceInfo(const QVServerConferenceInfoMessage& packet)
{
    ConferenceInfo info{.conferenceId = hexIdText(packet.conferenceId),
        .sequenceNumber = packet.seqNumber,
        .versionNumber = packet.infoVersion};
    for (const UserAndPrivilegesEntry& user : packet.users)
        info.members.append({user.userId, user.privileges.contains(ConferencePrivilege::admin)});
    return info;
}

ConferenceService::ConferenceService(std::shared_ptr<QVClient> client,
    std::shared_ptr<ServerClock> clock, std::shared_ptr<ConferenceInfoLocalRepository> conferences,
    std::shared_ptr<LastConversationDao> conversations)
    : m_client(std::move(client))
    , m_clock(std::move(clock))
    , m_conferences(std::move(conferences))
    , m_conversations(std::move(conversations))
{
    // The handler uses the other members through `this`. `m_packets` is declared last and so
    // destroyed first, which ends the handler before they go; keep that order.
    m_packets = m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (const auto* info = std::get_if<QVServerConferenceInfoMessage>(&packet)) {
            // An info with the id 0 names no group and isn't stored.
            if (info->conferenceId != 0)
                std::ignore = m_conferences->saveConferenceInfo(toConferenceInfo(*info));
        } else if (const auto* change = std::get_if<QVServerConferenceMembershipMessage>(&packet)) {
            refreshSoon(*change);
        } else if (const auto* own = std::get_if<QVServerConferenceCreatedMessage>(&packet)) {
            // Also adds the group if the caller that created it has stopped waiting.
            std::ignore = m_conversations->addGroup(own->conferenceId, m_clock->now());
        }
    });
}

// Members often join and leave together, so one request per group covers all changes within a
// second.
void ConferenceService::refreshSoon(const QVServerConferenceMembershipMessage& change)
{
    // Assigning replaces the group's pending timer, so each change restarts the wait. Changes at
    // 0, 0.6 and 1.2 seconds lead to one request at 2.2 seconds, with the sequence number of the
    // last one.
    m_refreshing[change.conferenceId]
        = m_clock->after(1s, [this, id = change.conferenceId, number = change.seqNumber] {
              m_client->sendClientPacket(
                  ConferenceFullStateRequestPacket{.conferenceId = id, .seqNumber = number});
          });
}
