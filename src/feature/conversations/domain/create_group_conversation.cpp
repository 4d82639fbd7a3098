/*
 * Asks the server for a new group and waits until a packet settles the matter. That is either a
 * reply with the request's sequence number, or the description of a group that wasn't known before
 * and has exactly the wanted members. The second way also works after a reconnection, when the
 * direct reply is lost, so the request is sent only once and can't create a second group.
 */
#include "feature/conversations/domain/create_group_conversation.h"

#include "core/messaging/protocol/hex_id.h"

using CreationReply = std::optional<ApiResult<QString>>;

// Reads the server's reply to the packet with this number.
static CreationReply replyTo(quint32 number, const ServerPacket& received)
{
    const auto* created = std::get_if<QVServerConferenceCreatedMessage>(&received);
    if (created && created->seqNumber == number)
        return created->conferenceId;
    const auto* failed = std::get_if<QVServerConferenceCreationFailedMessage>(&received);
    if (failed && failed->seqNumber == number)
        return ConferenceCreationFailure();
    // Null means that the packet says nothing about this request.
    return std::nullopt;
}

// Returns the group's id if it has exactly these members.
static std::optional<QString> groupOf(const QSet<quint32>& members, const ServerPacket& received)
{
    const auto* group = std::get_if<QVServerConferenceInfoMessage>(&received);
    if (!group)
        return std::nullopt;
    QSet<quint32> found;
    for (const UserAndPrivilegesEntry& member : group->users)
        found.insert(member.userId);
    // Sets are compared, so order and duplicates don't matter, but one extra or missing member
    // rules the group out.
    return found == members ? std::optional(hexIdText(group->conferenceId)) : std::nullopt;
}

Task<ApiResult<QString>> CreateGroupConversationUseCase::operator()(
    this CreateGroupConversationUseCase self, QList<quint32> members)
{
    std::optional<QString> token = self.client->accessToken.value();
    if (!token || !self.client->live.isConnected())
        co_return ConferenceCreationTimeoutFailure();
    // Must be read before sending: an older group may have the same members and would otherwise be
    // taken for the new one.
    const QSet<QString> earlierGroups = co_await self.groups->allConferences();

    CreateConferencePacket packet{.seqNumber = quint32(self.numbers->nextSequenceNumber())};
    // The signed-in user is added only here, not to the packet. If user 5 invites 7 and 9, the
    // packet lists 7 and 9, while the group must have 5, 7 and 9.
    QSet<quint32> everyone{self.user->number};
    for (const quint32 member : members) {
        packet.members.append(
            {{ConferencePrivilege::poster, ConferencePrivilege::listener}, member});
        everyone.insert(member);
    }
    const auto read
        = [=, number = packet.seqNumber](const ServerPacket& received) -> CreationReply {
        const auto group = groupOf(everyone, received);
        if (!group || earlierGroups.contains(*group))
            return replyTo(number, received);
        std::ignore = self.conversations->addGroup(*group, self.clock->now());
        return *group;
    };
    const auto exchange = [&](std::optional<ClientPacket> sent) {
        return exchangePackets<ApiResult<QString>>(self.client, self.clock, std::move(sent), read);
    };
    CreationReply reply = co_await exchange(packet);
    // The server sends all groups after each sign-in.
    while (!reply && co_await self.authorization->isConnectionLost(*token)) {
        token = co_await self.authorization->accessToken();
        if (!token)
            break;
        // Sends nothing and only listens, because the first packet may have reached the server.
        reply = co_await exchange(std::nullopt);
    }
    co_return reply.value_or(ConferenceCreationTimeoutFailure());
}
