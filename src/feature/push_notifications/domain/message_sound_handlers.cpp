#include "feature/push_notifications/domain/message_sound_handlers.h"

#include "core/messaging/protocol/hex_id.h"

static Interlocutor interlocutorOf(const QVServerTextMessage& packet)
{
    return {packet.sender.id, InterlocutorType::user};
}

static Interlocutor interlocutorOf(const QVServerConferenceTextMessage& packet)
{
    return {hexIdText(packet.conferenceId), InterlocutorType::conference};
}

Subscription NewMessageSoundHandler::operator()() const
{
    const auto take = [self = *this](const auto& packet) {
        if constexpr (requires { interlocutorOf(packet); }) {
            const bool isInFront = self.lifecycle->isResumed.value()
                && self.open->chat.value() == interlocutorOf(packet);
            const bool hasWaited
                = packet.classFlags.contains(QVTextMessageClass::messageClassQueued);
            if (!isInFront && !hasWaited)
                self.sounds->playMessageSound();
        }
    };
    return client->incomingPackets.subscribe(
        [take](const ServerPacket& packet) { std::visit(take, packet); });
}

Subscription MessageSoundHandler::operator()() const
{
    const auto sounding = std::make_shared<std::optional<Interlocutor>>();
    const auto stopInFront = [self = *this, sounding](const auto&) {
        if (*sounding && self.lifecycle->isResumed.value()
            && self.open->chat.value() == *sounding) {
            self.sounds->stopMessageSound();
            sounding->reset();
        }
    };
    return {
        tracker->incomingTexts.subscribe(
            [sounding](const IncomingChatMessage& text) { *sounding = text.interlocutor; }),
        lifecycle->isResumed.subscribe(stopInFront),
        open->chat.subscribe(stopInFront),
    };
}
