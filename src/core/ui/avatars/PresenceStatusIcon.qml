import QtQuick

import Orvo.Ui

// The icon of a user's presence status.
SvgIcon {
    // A PresenceStatus.
    required property int status

    icon: PresenceLooks.icons[status]
    Accessible.role: Accessible.Graphic
    Accessible.name: PresenceLooks.names[status]
}
