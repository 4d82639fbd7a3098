import QtQuick
import QtQuick.Layouts
import QtQuick.Window

import Orvo.Ui

// Shown instead of the program's window if the program can't start.
Window {
    id: root

    required property string reason

    visible: true
    width: 480
    height: content.implicitHeight + 2 * content.anchors.margins
    title: "Orvo"

    ColumnLayout {
        id: content

        anchors.fill: parent
        anchors.margins: 24
        spacing: 24

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular16
            text: root.reason
            wrapMode: Text.Wrap
        }

        PrimaryButton {
            Layout.alignment: Qt.AlignRight
            text: qsTr("Close")
            focus: true
            action: () => root.close()
        }
    }
}
