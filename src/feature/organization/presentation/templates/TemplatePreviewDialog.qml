import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Shows a template as large as the window allows.
TitledDialog {
    id: root

    required property schemeTemplate item
    required property int firstHue
    required property int hueCount

    title: item.name
    implicitWidth: Math.min(1600, Window.width - 96)

    Item {
        Layout.fillWidth: true
        Layout.preferredHeight: root.Window.height * 0.8 - 240 // leaves space for the title and the text below

        SchemeBoard {
            id: board

            anchors.fill: parent
            scheme: root.item.scheme
            viewType: SchemeViewType.PreviewMaximized
            firstHue: root.firstHue
            hueCount: root.hueCount
        }

        TitleShadow {
            padding: root.padding
            active: board.contentY > 16
        }
    }

    AppText {
        style: AppTextStyles.regular16
        text: qsTr("Below is an example organizational scheme. Once chosen, you'll have the ability to edit and add users to specific groups.")
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }
}
