pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Radio buttons for the gender. The values are the numbers that the services use.
ColumnLayout {
    id: root

    property string label: qsTr("Gender <optional>(Optional)</optional>")
    property string woman: qsTr("Woman")
    property string man: qsTr("Man")
    required property var gender // undefined until the user chooses
    property var action: null

    spacing: 16

    TaggedText {
        id: caption

        style: AppTextStyles.regular16
        text: root.label
        Layout.fillWidth: true
    }

    Grid {
        columns: AppTheme.isMobilePlatform ? 1 : 3
        columnSpacing: 32
        rowSpacing: 16

        Repeater {
            model: [[1, root.woman], [2, root.man], [0, qsTr("Other")]]

            RadioRow {
                required property var modelData

                label: modelData[1]
                question: caption.plainText
                value: modelData[0]
                groupValue: root.gender
                action: root.action
            }
        }
    }
}
