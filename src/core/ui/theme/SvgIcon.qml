import QtQuick

import Orvo.Ui

// An icon of the catalogue, sharp on every screen.
Image {
    required property string icon
    // Recolours the icon. Transparent: the icon keeps its own colours.
    property color tint: "transparent"

    width: 24
    height: 24
    sourceSize: Qt.size(width, height) // qmllint disable type
    source: IconPictures.url(icon, tint)
}
