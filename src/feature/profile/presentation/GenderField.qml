pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The choice of a gender, as the public directory numbers them here.
ColumnLayout {
    id: root

    required property int gender
    property var action: null

    spacing: 16

    TaggedText {
        style: AppTextStyles.regular16
        text: qsTr("Gender <optional>(Optional)</optional>")
        Layout.fillWidth: true
    }

    Row {
        spacing: 32

        Repeater {
            model: [[1, qsTr("Woman")], [0, qsTr("Man")], [2, qsTr("Other")]]

            RadioRow {
                required property var modelData

                label: modelData[1]
                value: modelData[0]
                groupValue: root.gender
                action: root.action
            }
        }
    }
}
