import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows a tile alone, or everybody again. It is seen under the mouse and with the keyboard.
TileCornerButton {
    required property participantTrack tile
    required property bool isPinned
    required property bool isTileHovered

    text: (isPinned ? qsTr("Unpin %1") : qsTr("Pin %1")).arg(tile.name)
    icon: isPinned ? IconAssets.minimize : IconAssets.maximize
    opacity: isTileHovered || visualFocus ? 1 : 0
    anchors.right: parent.right
    anchors.bottom: parent.bottom
    anchors.margins: 8
}
