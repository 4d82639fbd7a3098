#include "core/messaging/session_message_handlers.h"

#include "core/log/log.h"

static Task<> store(MessageRepository& messages, const IncomingChatMessage& message)
{
    return messages.storeIncomingMessage(message);
}

static Task<> store(MessageRepository& messages, const SentChatMessage& message)
{
    return messages.storeSentMessage(message);
}

static auto connectionOf(const QVClient& client)
{
    return std::pair(client.accessToken.value(), client.connectionState.value());
}

template <class Handler, class Message>
static Task<> storeAndAcknowledge(Handler handler, Message message)
{
    const auto connection = connectionOf(*handler.client);
    co_await store(*handler.messages, message);
    if (connectionOf(*handler.client) == connection) // the next one has numbers of its own
        handler.tracker->acknowledge(message);
}

template <class Message>
static Subscription storeAndAcknowledgeAll(const Stream<Message>& texts, const auto& handler)
{
    return texts.subscribe(
        [handler](const Message& message) { std::ignore = storeAndAcknowledge(handler, message); });
}

Subscription IncomingMessageHandler::operator()() const
{
    return storeAndAcknowledgeAll(tracker->incomingTexts, *this);
}

Subscription ForwardedMessageHandler::operator()() const
{
    return storeAndAcknowledgeAll(tracker->forwardedTexts, *this);
}

Subscription SentMessageAckHandler::operator()() const
{
    return pendingAcks([messages = messages](const SentChatMessage& message) {
        std::ignore = messages->storeSentMessage(message);
    });
}

Subscription ArchiveEntryAckHandler::operator()() const
{
    return tracker->archiveEntries.subscribe(
        [tracker = tracker](quint32 number) { tracker->acknowledgeArchiveEntry(number); });
}

Subscription ServerErrorHandler::operator()() const
{
    return tracker->rejections.subscribe([tracker = tracker](const MessageRejected& rejected) {
        logWarning(
            QStringLiteral("ServerErrorHandler: text %1 is rejected").arg(rejected.sequenceNumber));
        tracker->acknowledgeError(rejected.errorNumber);
    });
}

Subscription ServerEventAckHandler::operator()() const
{
    return client->incomingPackets.subscribe([tracker = tracker](const ServerPacket& packet) {
        if (const auto* event = std::get_if<QVServerEventGenericMessage>(&packet))
            tracker->acknowledgeEvent(event->seq);
    });
}
