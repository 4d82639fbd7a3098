import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Shows how many people are chosen. A click cancels the selection.
KitTapArea {
    id: root

    required property int count

    text: qsTr("Cancel selection")
    Accessible.description: label.text

    contentItem: RowLayout {
        spacing: 4

        SvgIcon {
            visible: root.enabled
            size: 16
            icon: IconAssets.close_mini
        }

        ChangingText {
            id: label

            text: qsTr("%n selected", "", root.count)
            duration: 300
            Layout.fillWidth: true
        }
    }
}
