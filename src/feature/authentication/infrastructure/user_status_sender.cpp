/*
 * Sends a presence change as a single client packet.
 */
#include "feature/authentication/domain/user_status_sender.h"

#include "core/messaging/protocol/presence_codes.h"

void UserStatusSender::sendStatus(PresenceStatus status, const std::optional<QString>& description)
{
    // Only an absent description selects `useLastDescription`; an empty text that is present is
    // sent with `descr`.
    m_client->sendClientPacket(StatusChangePacket{.status = protocolStatus(status),
        .descriptionFlag
        = description ? StatusDescriptionFlag::descr : StatusDescriptionFlag::useLastDescription,
        .description = description});
}
