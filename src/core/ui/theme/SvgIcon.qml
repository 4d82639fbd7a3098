import QtQuick

import Orvo.Ui

// An icon of IconAssets, sharp on every screen.
Image {
    required property string icon
    property real size: 24
    property real iconWidth: size // logos are wider than high
    // The colour of the icon. If it is transparent, the icon keeps its own colours.
    property color tint: "transparent"

    width: iconWidth
    height: size
    fillMode: Image.PreserveAspectFit
    sourceSize: Qt.size(iconWidth, size)
    source: icon ? IconPictures.url(icon, tint) : ""
}
