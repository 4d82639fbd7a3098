import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows a tile alone, or everybody again. It is seen under the mouse and with the keyboard, and on
// phones always.
TileCornerButton {
    required property participantTrack tile
    required property bool isPinned
    required property bool isTileHovered

    text: (isPinned ? qsTr("Unpin %1") : qsTr("Pin %1")).arg(tile.name)
    icon: isPinned ? IconAssets.minimize : IconAssets.maximize
    opacity: isTileHovered || visualFocus || AppTheme.isMobilePlatform ? 1 : 0
    padding: AppTheme.isMobilePlatform ? 8 : 4
    anchors.right: parent.right
    anchors.bottom: parent.bottom
    anchors.margins: 8
}
