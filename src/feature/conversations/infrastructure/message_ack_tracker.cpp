/*
 * Translates between the packets of the client connection and the message types of the
 * conversations. An incoming packet goes to the publish overload for its type, which converts it
 * and hands it to the subscribers of one event; packet types without an overload are ignored. In
 * the other direction, texts and read marks become client packets, while acknowledgements go
 * through a shared object. Numeric ids from packets become hex text on the way in, and a group's
 * id is parsed back when a text is sent.
 */
#include "feature/conversations/domain/message_ack_tracker.h"

#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"
#include "feature/conversations/domain/attachment_links.h"

using namespace Qt::StringLiterals;

MessageAckTracker::MessageAckTracker(
    std::shared_ptr<QVClient> client, std::shared_ptr<Acknowledgements> acknowledgements)
    : m_client(std::move(client))
    , m_acknowledgements(std::move(acknowledgements))
{
    // The handler captures this, so the subscription held in m_packets must not outlive the
    // object.
    m_packets = m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
        std::visit(
            [this](const auto& typed) {
                // Checked at compile time for each packet type in the variant, so adding a publish
                // overload is enough to handle a further type.
                if constexpr (requires { publish(typed); })
                    publish(typed);
            },
            packet);
    });
}

void MessageAckTracker::sendText(const OutgoingTextMessage& message)
{
    // The cast wraps without a check: -1, the number of messages from the history, would go out as
    // 4294967295. New texts therefore need a real sequence number.
    const auto sequenceNumber = static_cast<quint32>(message.sequenceNumber);
    const QList<QVTextMessageClass> classes{QVTextMessageClass::messageClassMsg};
    if (message.interlocutor.type == InterlocutorType::user) {
        m_client->sendClientPacket(
            CliTextGenericPacket{{SignInIdentityType::numerical, message.interlocutor.id},
                sequenceNumber, classes, message.text});
        return;
    }
    // The packet takes a group's id as a number, but the interlocutor holds it as hex text. If it
    // can't be parsed, the text is only logged as unsent, and the caller gets no result.
    const std::expected<quint64, QString> conferenceId = parseHexId(message.interlocutor.id);
    if (conferenceId) {
        m_client->sendClientPacket(
            CliConferenceTextGenericPacket{sequenceNumber, classes, *conferenceId, message.text});
    } else {
        logError(u"A text can't be sent, because its group has an invalid id: "_s
            + conferenceId.error());
    }
}

// Shared by acknowledgements and read marks, so both name the kind of a conversation alike.
static QVAcknowledgeType ackType(InterlocutorType type)
{
    return type == InterlocutorType::user ? QVAcknowledgeType::ackTypeTextMessage
                                          : QVAcknowledgeType::ackTypeConferenceMessage;
}

// The acknowledgement names a message only by kind and sequence number, so the message must still
// have the number with which it arrived.
void MessageAckTracker::acknowledge(const ChatMessage& message)
{
    m_acknowledgements->acknowledge(
        ackType(message.interlocutor.type), static_cast<quint32>(message.sequenceNumber));
}

// Errors are acknowledged under a type of their own, so an error number can equal a message's
// sequence number without being mistaken for it.
void MessageAckTracker::acknowledgeError(quint32 errorNumber)
{
    m_acknowledgements->acknowledge(QVAcknowledgeType::ackTypeErrorMessage, errorNumber);
}

void MessageAckTracker::sendMessageRead(const QString& messageId, const Interlocutor& interlocutor)
{
    InterlocutorAddress address;
    // The two kinds fill different fields of the address. A person's id also needs its type: one
    // with an @ is alphanumerical, while 12345678 is numerical. A group's id stays text here,
    // unlike in sendText.
    if (interlocutor.type == InterlocutorType::user) {
        address.kind = InterlocutorAddressKind::unifiedId;
        address.userId = {interlocutor.id.contains(u'@') ? SignInIdentityType::alphanumerical
                                                         : SignInIdentityType::numerical,
            interlocutor.id};
    } else {
        address.kind = InterlocutorAddressKind::conferenceId;
        address.conferenceId = interlocutor.id;
    }
    m_client->sendClientPacket(
        CliMessageReadPacket{ackType(interlocutor.type), messageId, address});
}

static Interlocutor person(const ProtocolUserId& user)
{
    return {user.id, InterlocutorType::user};
}

static Interlocutor group(quint64 conferenceId)
{
    // Gives the text form that sendText later parses back into the number.
    return {hexIdText(conferenceId), InterlocutorType::conference};
}

// Null if the address belongs to no conversation.
static std::optional<Interlocutor> interlocutorAt(const InterlocutorAddress& address)
{
    // The kind alone isn't enough, because the id that belongs to it may be absent from the
    // packet.
    if (address.kind == InterlocutorAddressKind::unifiedId && address.userId)
        return person(*address.userId);
    if (address.kind == InterlocutorAddressKind::conferenceId && address.conferenceId)
        return Interlocutor{*address.conferenceId, InterlocutorType::conference};
    logWarning(u"A read mark belongs to no conversation"_s);
    return std::nullopt;
}

static QList<MessageAttachment> attachmentsOf(const QList<Attachment>& attachments)
{
    QList<MessageAttachment> result;
    for (const Attachment& attachment : attachments)
        result.append(classifyAttachmentLink(attachment.content));
    return result;
}

// The fields that all four kinds of text packets share.
static ChatMessage chatMessageFrom(const auto& packet, const Interlocutor& interlocutor)
{
    // Works for each packet type that has these field names. The interlocutor is passed in because
    // its source differs: the sender, the receiver or the group.
    return {
        .interlocutor = interlocutor,
        .text = packet.text,
        .sequenceNumber = packet.seqNumber,
        .conversationId = hexIdText(packet.conversationId),
        .messageId = hexIdText(packet.messageId),
        .timestamp = packet.timestamp,
        .attachments = attachmentsOf(packet.attachments),
    };
}

void MessageAckTracker::publish(const QVServerTextMessage& packet) const
{
    m_incomingTexts.publish({chatMessageFrom(packet, person(packet.sender)), packet.sender.id});
}

void MessageAckTracker::publish(const QVServerConferenceTextMessage& packet) const
{
    // In a group the interlocutor is the group itself, so the sender's id has to travel beside the
    // message.
    m_incomingTexts.publish(
        {chatMessageFrom(packet, group(packet.conferenceId)), packet.sender.id});
}

void MessageAckTracker::publish(const QVServerForwardedTextMessage& packet) const
{
    // The conversation is the one with the receiver, whereas an incoming text belongs to the one
    // with its sender.
    m_forwardedTexts.publish({chatMessageFrom(packet, person(packet.receiver))});
}

void MessageAckTracker::publish(const QVServerConferenceForwardedTextMessage& packet) const
{
    m_forwardedTexts.publish({chatMessageFrom(packet, group(packet.conferenceId))});
}

void MessageAckTracker::publish(const QVServerAcknowledgeMessage& packet) const
{
    const bool isText = packet.ackType == QVAcknowledgeType::ackTypeTextMessage;
    // Without this check, the acknowledgement of anything else would be published as that of a
    // conference message, because isText is false for it too.
    if (!isText && packet.ackType != QVAcknowledgeType::ackTypeConferenceMessage)
        return;
    m_sentMessageAcks.publish({
        .type = isText ? InterlocutorType::user : InterlocutorType::conference,
        .sequenceNumber = packet.seqNumber,
        .time = packet.timestamp,
        .conversationId = hexIdText(packet.conversationId),
        .messageId = hexIdText(packet.messageId),
        .attachments = attachmentsOf(packet.attachments),
    });
}

void MessageAckTracker::publish(const QVServerErrorMessage& packet) const
{
    // Passes on both the packet's own number and that of the message it refers to. The flag
    // singles out one error type; the others all give false.
    m_rejections.publish({packet.seq, packet.messageSeq,
        packet.errorType == ServerErrorType::violatedBilateralAcquaintance});
}

void MessageAckTracker::publish(const QVServerMessageReadMessage& packet) const
{
    // A mark without a usable address is dropped after the warning that interlocutorAt logs.
    if (const std::optional<Interlocutor> interlocutor = interlocutorAt(packet.interlocutor)) {
        m_readMarkers.publish({packet.reader.id, *interlocutor, hexIdText(packet.messageId),
            QDateTime::fromSecsSinceEpoch(static_cast<qint64>(packet.readTimestamp))});
    }
}

void MessageAckTracker::publish(const QVServerForwardedMessageReadMessage& packet) const
{
    // The message id is passed on as it came, while the overload above has to convert a number to
    // hex text.
    if (const std::optional<Interlocutor> interlocutor = interlocutorAt(packet.interlocutor))
        m_forwardedReads.publish({*interlocutor, packet.messageId});
}
