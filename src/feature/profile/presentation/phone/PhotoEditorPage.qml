import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// Frames a picture that was chosen, before it becomes the user's photo, on a phone.
ScrolledPage {
    id: root

    required property var picture // a PickedImage
    required property bool isLogo

    title: editor.title

    PhotoEditor {
        id: editor

        picture: root.picture
        isLogo: root.isLogo
        highestPicture: Math.max(120, root.height - 190) // so that the buttons stay in reach
        Layout.fillWidth: true
    }
}
