/*
 * Subscribes to the streams of a messaging connection, stores the chat messages they bring and
 * acknowledges what has been dealt with. Incoming and forwarded texts share one path: a text is
 * acknowledged only after it is stored, and only if the connection that brought it still lasts.
 * Sent messages are stored without an acknowledgement, whereas archive entries, rejections and
 * generic events are acknowledged without being stored.
 */
#include "core/messaging/session_message_handlers.h"

#include "core/async/race.h"
#include "core/log/log.h"

using namespace std::chrono_literals;

static Task<> store(MessageRepository& messages, const IncomingChatMessage& message)
{
    return messages.storeIncomingMessage(message);
}

static Task<> store(MessageRepository& messages, const SentChatMessage& message)
{
    return messages.storeSentMessage(message);
}

// Access token and state together identify a connection: a change in either one counts as its end.
static auto connectionOf(const QVClient& client)
{
    return std::pair(client.accessToken.value(), client.connectionState.value());
}

// What can't be stored because the disk is full is tried again until there is room, unless the
// session ends or nobody wants it any more.
template <class Message>
static Task<bool> storeWhenPossible(std::weak_ptr<MessageRepository> messages,
    std::shared_ptr<Clock> clock, Message message, std::function<bool()> isWanted)
{
    while (isWanted()) {
        {
            // The lock lasts for one attempt and is gone before the wait, so a waiting text
            // doesn't keep the repository of an ended session alive.
            const auto session = messages.lock();
            if (!session)
                break;
            try {
                co_await store(*session, message);
                co_return true;
            } catch (const DatabaseError& error) {
                if (error.kind != DatabaseError::Kind::unavailable)
                    throw;
            }
        }
        co_await waitFor(clock, 10s);
    }
    co_return false;
}

template <class Handler, class Message>
static Task<> storeAndAcknowledge(Handler handler, Message message)
{
    // Takes the shared pointer out of this copy of the handler, which lives as long as the task
    // and would otherwise hold the repository.
    const std::weak_ptr messages = std::exchange(handler.messages, nullptr);
    // The next connection has numbers of its own and brings again what wasn't acknowledged.
    const auto isConnected = [client = handler.client, connection = connectionOf(*handler.client)] {
        return connectionOf(*client) == connection;
    };
    // Storing may take long, so the connection is checked again before the message's number is
    // used.
    if (co_await storeWhenPossible(messages, handler.clock, message, isConnected) && isConnected())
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
    return pendingAcks([*this](const SentChatMessage& message) {
        // Nothing is acknowledged here, so a new connection doesn't matter: attempts go on until
        // the message is stored, another error occurs or the repository is gone.
        std::ignore
            = storeWhenPossible<SentChatMessage>(messages, clock, message, [] { return true; });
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
        // The log names the rejected text, but the acknowledgement takes the number of the error.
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
