#include "feature/conversations/domain/create_group_conversation.h"

Task<ApiResult<QString>> CreateGroupConversationUseCase::operator()(QList<quint32> members) const
{
    CreateConferencePacket packet{.seqNumber = quint32(numbers->nextSequenceNumber())};
    for (const quint32 member : members) {
        packet.members.append(
            {{ConferencePrivilege::poster, ConferencePrivilege::listener}, member});
    }
    const quint32 number = packet.seqNumber;
    const auto created = co_await exchangePackets<ApiResult<QString>>(client, clock, packet,
        [number](const ServerPacket& received) -> std::optional<ApiResult<QString>> {
            const auto* created = std::get_if<QVServerConferenceCreatedMessage>(&received);
            if (created && created->seqNumber == number)
                return created->conferenceId;
            const auto* failed = std::get_if<QVServerConferenceCreationFailedMessage>(&received);
            if (failed && failed->seqNumber == number)
                return ConferenceCreationFailure();
            return std::nullopt;
        });
    if (!created)
        co_return ConferenceCreationTimeoutFailure();
    co_return *created;
}
