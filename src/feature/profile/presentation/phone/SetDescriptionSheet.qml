import QtQuick

import Orvo.Profile
import Orvo.Ui

// The sheet in which the signed-in user edits the description, on a phone.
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
