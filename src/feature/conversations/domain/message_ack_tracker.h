#pragma once

#include "core/messaging/acknowledgements.h"
#include "feature/conversations/domain/chat_message.h"

// The user read a conversation on another device.
struct ForwardedReadNotice {
    Interlocutor interlocutor;
    QString messageId; // the last message that was read

    bool operator==(const ForwardedReadNotice&) const = default;
};

// The server refused to deliver a text.
struct MessageRejected {
    quint32 errorNumber = 0; // for acknowledgeError()
    qint64 sequenceNumber = 0; // of the text
    bool isByStrangerRule = false; // the receiver accepts no messages from strangers

    bool operator==(const MessageRejected&) const = default;
};

// Converts messages to packets and packets to messages, for one signed-in session.
class MessageAckTracker : public KeptAlive {
    StreamPublisher<IncomingChatMessage> m_incomingTexts;
    StreamPublisher<SentChatMessage> m_forwardedTexts;
    StreamPublisher<SentMessageAck> m_sentMessageAcks;
    StreamPublisher<MessageRejected> m_rejections;
    StreamPublisher<MessageReadMarker> m_readMarkers;
    StreamPublisher<ForwardedReadNotice> m_forwardedReads;

public:
    MessageAckTracker(
        std::shared_ptr<QVClient> client, std::shared_ptr<Acknowledgements> acknowledgements);

    void sendText(const OutgoingTextMessage& message);

    // The server resends texts and errors until they are acknowledged.
    void acknowledge(const ChatMessage& message);
    void acknowledgeError(quint32 errorNumber);

    void sendMessageRead(const QString& messageId, const Interlocutor& interlocutor);

    const Stream<IncomingChatMessage> incomingTexts = m_incomingTexts;
    // Sent from another device of the user.
    const Stream<SentChatMessage> forwardedTexts = m_forwardedTexts;
    const Stream<SentMessageAck> acknowledgements = m_sentMessageAcks;
    const Stream<MessageRejected> rejections = m_rejections;
    const Stream<MessageReadMarker> readMarkers = m_readMarkers;
    const Stream<ForwardedReadNotice> forwardedReads = m_forwardedReads;

private:
    void publish(const QVServerTextMessage& packet) const;
    void publish(const QVServerConferenceTextMessage& packet) const;
    void publish(const QVServerForwardedTextMessage& packet) const;
    void publish(const QVServerConferenceForwardedTextMessage& packet) const;
    void publish(const QVServerAcknowledgeMessage& packet) const;
    void publish(const QVServerErrorMessage& packet) const;
    void publish(const QVServerMessageReadMessage& packet) const;
    void publish(const QVServerForwardedMessageReadMessage& packet) const;

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Acknowledgements> m_acknowledgements;
    Subscription m_packets;
};
