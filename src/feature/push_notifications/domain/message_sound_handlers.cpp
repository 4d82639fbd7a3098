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
    const auto latest = std::make_shared<std::optional<Interlocutor>>();
    const auto stopIfSeen = [open = open, sounds = sounds, latest] {
        if (*latest && *latest == open->chat.value())
            sounds->stopMessageSound();
    };
    return {
        tracker->incomingTexts.subscribe([=](const IncomingChatMessage& text) {
            *latest = text.interlocutor;
            stopIfSeen();
        }),
        open->chat.subscribe([=](const auto& /*chat*/) { stopIfSeen(); }),
    };
}
