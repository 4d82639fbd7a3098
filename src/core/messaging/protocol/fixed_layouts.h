#pragma once

#include "core/messaging/protocol/packet_cursors.h"
#include "core/messaging/protocol/server_packets.h"

// Functions that decode incoming packets whose payload has a fixed layout. They throw a
// ProtocolError if the payload is too short.
namespace fixed_layouts {

QVServerWelcomeMessage readWelcome(PacketReader reader);
QVServerContactStatusChangeMessage readContactStatusChange(PacketReader reader);
std::vector<ServerPacket> readNotify(PacketReader reader);
QVLoginFailureMessage readLoginFailure(PacketReader reader);
QVServerContactListChangedMessage readContactListChanged(PacketReader reader);
QVServerKickedFromConferenceMessage readKickedFromConference(PacketReader reader);
QVServerConferenceLeftMessage readConferenceLeft(PacketReader reader);
QVServerConferenceInfoMessage readConferenceInfo(PacketReader reader);
QVPublicDirectoryReplyMessage readPublicDirectoryReply(PacketReader reader);
QVServerExtendedStatusMessage readExtendedStatus(PacketReader reader);
QVServerConferenceCreatedMessage readConferenceCreated(PacketReader reader);
QVServerConferenceCreationFailedMessage readConferenceCreationFailed(PacketReader reader);
QVServerConferenceErrorMessage readConferenceError(PacketReader reader);
QVServerConferenceClosedMessage readConferenceClosed(PacketReader reader);

} // namespace fixed_layouts
