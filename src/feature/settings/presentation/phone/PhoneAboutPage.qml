import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// What there is to know of the program itself, on a phone.
ScrolledPage {
    title: qsTr("About the Application")

    AboutSection {
        hasTitle: false
        Layout.fillWidth: true
    }
}
