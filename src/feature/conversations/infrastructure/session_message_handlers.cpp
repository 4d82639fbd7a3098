#include "feature/conversations/infrastructure/session_message_handlers.h"

#include "core/async/race.h"
#include "core/log/log.h"

using namespace std::chrono_literals;

static Task<> store(MessageRepository& messages, const SentChatMessage& message)
{
    return messages.storeSentMessage(message);
}

// What a session stores in, a while later; nothing when the session has ended meanwhile.
static Task<std::shared_ptr<MessageRepository>> laterInSession(
    std::weak_ptr<MessageRepository> messages, std::shared_ptr<Clock> clock)
{
    co_await waitFor(std::move(clock), 10s);
    co_return messages.lock();
}

// While the disk is full, the message waits until there is room or nobody wants it any more.
template <class Handler, class Message, class IsWanted, class WhenStored>
static Task<> store(Handler handler, Message message, IsWanted isWanted, WhenStored whenStored)
{
    while (handler.messages && isWanted()) {
        try {
            co_await store(*handler.messages, message);
            co_return whenStored(message);
        } catch (const DatabaseError& error) {
            if (error.kind != DatabaseError::Kind::unavailable)
                throw;
        }
        const std::weak_ptr messages = std::exchange(handler.messages, nullptr);
        handler.messages = co_await laterInSession(messages, handler.clock);
    }
}

Subscription IncomingMessageHandler::operator()() const
{
    return tracker->incomingTexts.subscribe(
        [texts = texts](const IncomingChatMessage& text) { texts->take(text); });
}

Subscription ForwardedMessageHandler::operator()() const
{
    return tracker->forwardedTexts.subscribe(
        [texts = texts](const SentChatMessage& text) { texts->take(text); });
}

Subscription SentMessageAckHandler::operator()() const
{
    return pendingAcks([*this](const SentChatMessage& message) {
        std::ignore = store(*this, message, [] { return true; }, [](const SentChatMessage&) {});
    });
}

Subscription ServerErrorHandler::operator()() const
{
    return tracker->rejections.subscribe([tracker = tracker](const MessageRejected& rejected) {
        logWarning(
            QStringLiteral("ServerErrorHandler: text %1 is rejected").arg(rejected.sequenceNumber));
        tracker->acknowledgeError(rejected.errorNumber);
    });
}
