/*
 * Connects the tracker's streams to storage and to the log: arriving and forwarded texts are
 * stored, rejections are logged and then acknowledged.
 */
#include "feature/conversations/infrastructure/session_message_handlers.h"

#include "core/log/log.h"

Subscription IncomingMessageHandler::operator()() const
{
    // The lambda holds its own shared pointer, so the subscription keeps working after the handler
    // object is gone.
    return tracker->incomingTexts.subscribe(
        [texts = texts](const IncomingChatMessage& text) { texts->store(text); });
}

Subscription ForwardedMessageHandler::operator()() const
{
    return tracker->forwardedTexts.subscribe(
        [texts = texts](const SentChatMessage& text) { texts->store(text); });
}

Subscription ServerErrorHandler::operator()() const
{
    return tracker->rejections.subscribe([tracker = tracker](const MessageRejected& rejected) {
        logWarning(QStringLiteral("Text %1 is rejected").arg(rejected.sequenceNumber));
        tracker->acknowledgeError(rejected.errorNumber);
    });
}
