#include "feature/conversations/domain/conference_membership.h"

#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"

using namespace std::chrono_literals;

using Answer = std::optional<ApiResult<>>;

// Nothing when the server stays silent. A refusal names the number of what it refuses.
static Task<Answer> ask(const ConferenceMembership& self, const ClientPacket& packet,
    quint32 number, std::function<bool(const ServerPacket&)> isDone,
    std::chrono::milliseconds duration = 5s)
{
    return exchangePackets<ApiResult<>>(
        self.client, self.clock, packet,
        [=](const ServerPacket& received) -> Answer {
            const auto* refusal = std::get_if<QVServerConferenceErrorMessage>(&received);
            if (refusal && refusal->errorMessageSequence == number)
                return ConferenceActionFailure();
            return isDone(received) ? Answer(ApiResult<>()) : std::nullopt;
        },
        duration);
}

template <class Packet>
static auto isAbout(quint64 conferenceId)
{
    return [=](const ServerPacket& received) {
        const auto* packet = std::get_if<Packet>(&received);
        return packet && packet->conferenceId == conferenceId;
    };
}

static quint32 nextNumber(const ConferenceMembership& self)
{
    return quint32(self.numbers->nextSequenceNumber());
}

Task<ApiResult<>> ConferenceMembership::postMembershipSystemText(
    this ConferenceMembership self, quint64 conferenceId, QString text)
{
    const quint32 number = nextNumber(self);
    const auto answer = co_await exchangePackets<ServerPacket>(self.client, self.clock,
        CliConferenceTextGenericPacket{
            number, {QVTextMessageClass::messageClassMsg}, conferenceId, text},
        [number](const ServerPacket& received) -> std::optional<ServerPacket> {
            const auto* ack = std::get_if<QVServerAcknowledgeMessage>(&received);
            const auto* refusal = std::get_if<QVServerErrorMessage>(&received);
            const bool isAnswer
                = (ack && ack->seqNumber == number
                      && ack->ackType == QVAcknowledgeType::ackTypeConferenceMessage)
                || (refusal && refusal->messageSeq == number);
            return isAnswer ? std::optional(received) : std::nullopt;
        });
    if (!answer)
        co_return ConferenceActionTimeoutFailure();
    if (const auto* ack = std::get_if<QVServerAcknowledgeMessage>(&*answer)) {
        std::ignore = self.messages->storeSentMessage({{
            .interlocutor = {hexIdText(conferenceId), InterlocutorType::conference},
            .text = text,
            .sequenceNumber = number,
            .conversationId = hexIdText(ack->conversationId),
            .messageId = hexIdText(ack->messageId),
            .timestamp = ack->timestamp,
        }});
    }
    co_return {};
}

Task<ApiResult<>> ConferenceMembership::leaveGroupConversation(
    this ConferenceMembership self, quint64 conferenceId)
{
    const int connection = self.client->live.number.value();
    const quint32 number = nextNumber(self);
    const Answer refusal = co_await ask(
        self, LeaveConferencePacket{conferenceId, number}, number,
        [](const ServerPacket&) { return false; }, 3s);
    if (refusal)
        co_return *refusal;
    // Who may go hears nothing, but neither does who has lost the connection.
    const bool isHeard = connection != 0 && connection == self.client->live.number.value();
    co_return isHeard ? ApiResult<>() : ConferenceActionTimeoutFailure();
}

Task<ApiResult<>> ConferenceMembership::leaveSavedGroupConversation(
    this ConferenceMembership self, quint64 conferenceId)
{
    const quint32 number = nextNumber(self);
    const Answer answer = co_await ask(self, LeaveConferencePacket{conferenceId, number}, number,
        [](const ServerPacket& received) {
            return std::holds_alternative<QVServerContactListChangedMessage>(received);
        });
    co_return answer.value_or(ConferenceActionTimeoutFailure());
}

Task<ApiResult<>> ConferenceMembership::kickFromGroupConversation(
    this ConferenceMembership self, quint64 conferenceId, quint32 member, QString text)
{
    const quint32 number = nextNumber(self);
    const Answer answer
        = co_await ask(self, KickFromConferencePacket{conferenceId, number, member, text}, number,
            isAbout<QVServerKickedFromConferenceMessage>(conferenceId));
    co_return answer.value_or(ConferenceActionTimeoutFailure());
}

Task<ApiResult<>> ConferenceMembership::closeGroupConversation(
    this ConferenceMembership self, quint64 conferenceId)
{
    logInfo(QStringLiteral("removed conferenceId ") + hexIdText(conferenceId));
    const quint32 number = nextNumber(self);
    const Answer answer = co_await ask(self, CloseConferencePacket{conferenceId, number}, number,
        isAbout<QVServerConferenceClosedMessage>(conferenceId));
    co_return answer.value_or(ConferenceActionTimeoutFailure());
}
