import QtQuick

import Orvo.Ui

// An icon of the catalogue, sharp on every screen.
Image {
    required property string icon
    property real size: 24
    property real iconWidth: size // logos are wider than high
    // Recolours the icon. Transparent: the icon keeps its own colours.
    property color tint: "transparent"

    width: iconWidth
    height: size
    fillMode: Image.PreserveAspectFit
    sourceSize: Qt.size(iconWidth, size) // qmllint disable type
    source: icon ? IconPictures.url(icon, tint) : ""
}
