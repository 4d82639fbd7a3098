import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows a tile alone, or everybody again. It is seen under the mouse and with the keyboard, and on
// phones always.
TileCornerButton {
    required property participantTrack tile
    required property bool isPinned
    required property bool isTileHovered
    property bool isSmall: false // and above, to leave the lower edge to a name

    text: (isPinned ? qsTr("Unpin %1") : qsTr("Pin %1")).arg(tile.name)
    icon: isPinned ? IconAssets.minimize : IconAssets.maximize
    opacity: isTileHovered || visualFocus || AppTheme.isMobilePlatform ? 1 : 0
    padding: AppTheme.isMobilePlatform && !isSmall ? 8 : 4
    iconSize: isSmall ? 16 : 24
    x: isSmall ? 8 : parent.width - width - 8
    y: isSmall ? 8 : parent.height - height - 8
}
