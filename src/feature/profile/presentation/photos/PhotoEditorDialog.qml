import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// Crops a chosen picture before it becomes the user's photo or the organization's logo.
TitledDialog {
    id: root

    required property var picture // a PickedImage
    required property bool isLogo

    implicitWidth: 700
    padding: 24
    spacing: 16
    title: editor.title

    PhotoEditor {
        id: editor

        picture: root.picture
        isLogo: root.isLogo
        Layout.fillWidth: true
    }
}
