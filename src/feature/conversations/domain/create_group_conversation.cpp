#include "feature/conversations/domain/create_group_conversation.h"

Task<ApiResult<QString>> CreateGroupConversationUseCase::operator()(
    this CreateGroupConversationUseCase self, QList<quint32> members)
{
    CreateConferencePacket packet{.seqNumber = quint32(self.numbers->nextSequenceNumber())};
    for (const quint32 member : members) {
        packet.members.append(
            {{ConferencePrivilege::poster, ConferencePrivilege::listener}, member});
    }
    const quint32 number = packet.seqNumber;
    const auto created = co_await exchangePackets<ApiResult<QString>>(self.client, self.clock,
        packet, [number](const ServerPacket& received) -> std::optional<ApiResult<QString>> {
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
    if (*created)
        std::ignore = self.conversations->addGroup(**created, self.clock->now());
    co_return *created;
}
