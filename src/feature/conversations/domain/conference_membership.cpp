/*
 * Sends one packet per action, waits for the server's answer and turns it into an ApiResult. Each
 * action takes a new sequence number, by which a refusal is recognized; what counts as success
 * differs between the actions. ask() does the waiting for all of them except the system text,
 * which needs the contents of the reply. The member functions take `self` by value, so a suspended
 * coroutine keeps its own pointers and doesn't depend on the object it was called on.
 */
#include "feature/conversations/domain/conference_membership.h"

#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"

using namespace std::chrono_literals;

using Reply = std::optional<ApiResult<>>;

// Null if the server doesn't reply in time. A refusal contains the sequence number of the refused
// packet.
static Task<Reply> ask(const ConferenceMembership& self, const ClientPacket& packet, quint32 number,
    std::function<bool(const ServerPacket&)> isDone, std::chrono::milliseconds duration = 5s)
{
    // A null result of the callback means that the packet isn't the reply and the wait goes on.
    // The callback copies `number` and `isDone`, because ask() returns before the exchange is
    // finished.
    return exchangePackets<ApiResult<>>(
        self.client, self.clock, packet,
        [=](const ServerPacket& received) -> Reply {
            const auto* refusal = std::get_if<QVServerConferenceErrorMessage>(&received);
            if (refusal && refusal->errorMessageSequence == number)
                return ConferenceActionFailure();
            return isDone(received) ? Reply(ApiResult<>()) : std::nullopt;
        },
        duration);
}

// Matches the packet type and the group, not the sequence number, so notices about other groups
// don't end the wait.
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
    const auto reply = co_await exchangePackets<ServerPacket>(self.client, self.clock,
        CliConferenceTextGenericPacket{
            number, {QVTextMessageClass::messageClassMsg}, conferenceId, text},
        [number](const ServerPacket& received) -> std::optional<ServerPacket> {
            const auto* ack = std::get_if<QVServerAcknowledgeMessage>(&received);
            const auto* refusal = std::get_if<QVServerErrorMessage>(&received);
            // An acknowledgement must also have the conference type; one of another type with the
            // same number is passed over.
            const bool isReply = (ack && ack->seqNumber == number
                                     && ack->ackType == QVAcknowledgeType::ackTypeConferenceMessage)
                || (refusal && refusal->messageSeq == number);
            return isReply ? std::optional(received) : std::nullopt;
        });
    if (!reply)
        co_return ConferenceActionTimeoutFailure();
    // Only an accepted text has the ids and the time that the stored message needs. After a
    // refusal nothing is stored, and the result is still success. The outcome of storing doesn't
    // change the result either.
    if (const auto* ack = std::get_if<QVServerAcknowledgeMessage>(&*reply)) {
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
    // Read before the packet is sent, to be compared after the wait. If it was 4 and is 5
    // afterwards, the client has reconnected in between, and the silence proves nothing. With 0
    // the result is a timeout as well.
    const int connection = self.client->live.number.value();
    const quint32 number = nextNumber(self);
    const Reply refusal = co_await ask(
        self, LeaveConferencePacket{conferenceId, number}, number,
        [](const ServerPacket&) { return false; }, 3s);
    // The condition above accepts no packet, so a reply can only be a refusal. Success therefore
    // takes the full 3 seconds.
    if (refusal)
        co_return *refusal;
    // The server doesn't reply if leaving succeeds. So silence counts as success only if the server
    // still replies to pings and the connection was never lost.
    const bool isStillConnected = connection != 0 && connection == self.client->live.number.value()
        && self.client->pingPongState.value() != QVPingPongState::pongTimeout;
    co_return isStillConnected ? ApiResult<>() : ConferenceActionTimeoutFailure();
}

Task<ApiResult<>> ConferenceMembership::leaveSavedGroupConversation(
    this ConferenceMembership self, quint64 conferenceId)
{
    const quint32 number = nextNumber(self);
    // Here success has a visible sign, a change of the contact list, so the wait can end early.
    // Silence for 5 seconds is a timeout, unlike in leaveGroupConversation().
    const Reply reply = co_await ask(self, LeaveConferencePacket{conferenceId, number}, number,
        [](const ServerPacket& received) {
            return std::holds_alternative<QVServerContactListChangedMessage>(received);
        });
    co_return reply.value_or(ConferenceActionTimeoutFailure());
}

Task<ApiResult<>> ConferenceMembership::kickFromGroupConversation(
    this ConferenceMembership self, quint64 conferenceId, quint32 member, QString text)
{
    const quint32 number = nextNumber(self);
    const Reply reply
        = co_await ask(self, KickFromConferencePacket{conferenceId, number, member, text}, number,
            isAbout<QVServerKickedFromConferenceMessage>(conferenceId));
    co_return reply.value_or(ConferenceActionTimeoutFailure());
}

Task<ApiResult<>> ConferenceMembership::closeGroupConversation(
    this ConferenceMembership self, quint64 conferenceId)
{
    // Written before the packet is sent, so this entry records the attempt and not its outcome.
    logInfo(QStringLiteral("removed conferenceId ") + hexIdText(conferenceId));
    const quint32 number = nextNumber(self);
    const Reply reply = co_await ask(self, CloseConferencePacket{conferenceId, number}, number,
        isAbout<QVServerConferenceClosedMessage>(conferenceId));
    co_return reply.value_or(ConferenceActionTimeoutFailure());
}
