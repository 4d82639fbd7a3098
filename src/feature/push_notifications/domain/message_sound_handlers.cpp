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
            const bool isLookedAt = self.open->chat.value() == interlocutorOf(packet);
            const bool hasWaited
                = packet.classFlags.contains(QVTextMessageClass::messageClassQueued);
            if (!isLookedAt && !hasWaited)
                self.sounds->playMessageSound();
        }
    };
    return client->incomingPackets.subscribe(
        [take](const ServerPacket& packet) { std::visit(take, packet); });
}

Subscription MessageSoundHandler::operator()() const
{
    const auto sounding = std::make_shared<std::optional<Interlocutor>>();
    return {
        tracker->incomingTexts.subscribe(
            [sounding](const IncomingChatMessage& text) { *sounding = text.interlocutor; }),
        open->chat.subscribe([sounds = sounds, sounding](const std::optional<Interlocutor>& chat) {
            if (!chat || chat != *sounding)
                return;
            sounds->stopMessageSound();
            sounding->reset();
        }),
    };
}
