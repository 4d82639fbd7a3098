import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// Information about the program, on a phone.
ScrolledPage {
    title: qsTr("About the Application")

    AboutSection {
        hasTitle: false
        Layout.fillWidth: true
    }
}
