import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The page on which the user crops a chosen picture, on a phone.
ScrolledPage {
    id: root

    required property var picture // a PickedImage
    required property bool isLogo

    title: editor.title

    PhotoEditor {
        id: editor

        picture: root.picture
        isLogo: root.isLogo
        maxPictureHeight: Math.max(120, root.height - 190) // keeps the buttons visible
        Layout.fillWidth: true
    }
}
