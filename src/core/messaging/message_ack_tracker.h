#pragma once

#include "core/messaging/chat_message.h"
#include "core/messaging/qv_client.h"

// The user read a conversation on another device.
struct ForwardedReadNotice {
    Interlocutor interlocutor;
    QString messageId; // the last one read

    bool operator==(const ForwardedReadNotice&) const = default;
};

// The server doesn't deliver a text.
struct MessageRejected {
    quint32 errorNumber = 0; // what acknowledgeError() answers
    qint64 sequenceNumber = 0; // of the text
    bool isByStrangerRule = false; // the receiver takes no messages from strangers

    bool operator==(const MessageRejected&) const = default;
};

// Texts between the program's messages and the protocol's packets, for one signed-in session.
class MessageAckTracker : public KeptAlive {
public:
    explicit MessageAckTracker(std::shared_ptr<QVClient> client);

    // Ties a packet to the server's answer. Every packet that has a number takes it here.
    qint64 nextSequenceNumber() { return m_nextSequenceNumber++; }

    void sendText(const OutgoingTextMessage& message);

    // The server sends again what isn't acknowledged.
    void acknowledge(const ChatMessage& message);
    void acknowledgeArchiveEntry(quint32 sequenceNumber);
    void acknowledgeError(quint32 errorNumber);
    void acknowledgeEvent(quint32 sequenceNumber);

    void sendMessageRead(const QString& messageId, const Interlocutor& interlocutor);

    const Stream<IncomingChatMessage> incomingTexts;
    const Stream<SentChatMessage> forwardedTexts; // sent from another device of the user
    const Stream<SentMessageAck> acknowledgements;
    const Stream<MessageRejected> rejections;
    const Stream<MessageReadMarker> readMarkers;
    const Stream<ForwardedReadNotice> forwardedReads;
    const Stream<quint32> archiveEntries; // their sequence numbers

private:
    void sendAck(QVAcknowledgeType type, quint32 sequenceNumber);

    void take(const QVServerTextMessage& packet) const;
    void take(const QVServerConferenceTextMessage& packet) const;
    void take(const QVServerForwardedTextMessage& packet) const;
    void take(const QVServerConferenceForwardedTextMessage& packet) const;
    void take(const QVServerAcknowledgeMessage& packet) const;
    void take(const QVServerErrorMessage& packet) const;
    void take(const QVServerMessageReadMessage& packet) const;
    void take(const QVServerForwardedMessageReadMessage& packet) const;
    void take(const QVArchiveEntryMessage& packet) const;

    std::shared_ptr<QVClient> m_client;
    qint64 m_nextSequenceNumber = 0;
    Subscription m_packets;
};
