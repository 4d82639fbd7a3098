#pragma once

#include "core/messaging/protocol/server_packets.h"
#include "feature/contacts/domain/contact_invitations.h"

// What the items of the server's notification centre mean here. Other kinds are left out.
struct ServerNotifications {
    QList<ContactInvitation> invitations;
    QStringList answered; // by their ids, here or on another device
    bool areNew = false;

    bool operator==(const ServerNotifications&) const = default;
};

// An item that can't be read costs only itself.
ServerNotifications readNotifications(const QVServerEventGenericMessage& event);
