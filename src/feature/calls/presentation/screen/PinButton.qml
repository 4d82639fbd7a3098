import QtQuick

import Orvo.Calls
import Orvo.Ui

// Pins a tile, which hides all other tiles, or unpins it. The button is visible while the tile is
// hovered or the button has the focus, and always on phones.
TileCornerButton {
    required property participantTrack tile
    required property bool isPinned
    required property bool isTileHovered
    property bool isSmall: false // smaller and at the top, because only the name fits below

    text: (isPinned ? qsTr("Unpin %1") : qsTr("Pin %1")).arg(tile.name)
    icon: isPinned ? IconAssets.minimize : IconAssets.maximize
    opacity: isTileHovered || visualFocus || AppTheme.isMobilePlatform ? 1 : 0
    padding: AppTheme.isMobilePlatform && !isSmall ? 8 : 4
    iconSize: isSmall ? 16 : 24
    x: isSmall ? 8 : parent.width - width - 8
    y: isSmall ? 8 : parent.height - height - 8
}
