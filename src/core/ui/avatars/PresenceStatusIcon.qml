import QtQuick

import Orvo.Ui

// What somebody says of their availability.
SvgIcon {
    // A PresenceStatus.
    required property int status

    icon: PresenceLooks.icons[status]
    Accessible.role: Accessible.Graphic
    Accessible.name: PresenceLooks.names[status]
}
