#pragma once

#include "core/messaging/protocol/server_packets.h"
#include "feature/contacts/domain/contact_invitations.h"

// The contact invitations in a message of the notification centre. Other kinds of items are
// ignored.
struct ServerNotifications {
    QList<ContactInvitation> invitations;
    QStringList answered; // ids of notifications that were answered on any device
    bool areNew = false;

    bool operator==(const ServerNotifications&) const = default;
};

// Skips and logs unreadable items.
ServerNotifications readNotifications(const QVServerEventGenericMessage& event);
