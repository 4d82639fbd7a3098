/*
 * Reports sent messages to a listener by matching acknowledgements with pending messages, and
 * merges them with the texts forwarded from other devices.
 */
#include "feature/conversations/domain/message_use_cases.h"

#include "core/log/log.h"

Subscription PendingAckWatcher::operator()(Stream<SentChatMessage>::Listener listener) const
{
    return tracker->acknowledgements.subscribe(
        [messages = messages, listener = std::move(listener)](const SentMessageAck& ack) {
            // The sequence number is the only link between an acknowledgement and its text; one
            // without a pending message is ignored.
            const auto pending = messages->findPendingMessage(ack.sequenceNumber);
            if (!pending)
                return;
            if (pending->interlocutor.type == ack.type)
                listener(toSentMessage(*pending, ack));
            else
                logError(
                    QStringLiteral("PendingAckWatcher: Unexpected message and ack combination"));
        });
}

Subscription MessageAckStreamUseCase::operator()(Stream<SentChatMessage>::Listener listener) const
{
    // Puts both subscriptions under one owner, so that the caller holds them as one.
    const auto both = std::make_shared<std::pair<Subscription, Subscription>>(
        tracker->forwardedTexts.subscribe(listener), pendingAcks(listener));
    return Subscription(both);
}
