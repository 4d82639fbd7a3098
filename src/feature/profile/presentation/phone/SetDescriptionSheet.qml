import QtQuick

import Orvo.Profile
import Orvo.Ui

// What the signed-in user writes beside their status, on a phone.
SheetBox {
    Accessible.name: qsTr("Set description")

    ScrollArea {
        barStyle: AppTheme.smallScrollbar
        content: DescriptionForm {
            spacing: 24
            lineCount: 7
            unit: " " + qsTr("characters")
            saveText: qsTr("Set")
        }
    }
}
