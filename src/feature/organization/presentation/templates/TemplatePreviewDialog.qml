import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// A template as large as the window allows.
TitledDialog {
    id: root

    required property schemeTemplateRow item
    required property int firstHue
    required property int hueCount

    title: item.name
    implicitWidth: Math.min(1600, Window.width - 96)
    implicitHeight: Math.round(Window.height * 0.8)

    SchemeBoard {
        scheme: root.item.scheme
        viewType: SchemeViewType.PreviewMaximized
        firstHue: root.firstHue
        hueCount: root.hueCount
        Layout.fillWidth: true
        Layout.fillHeight: true
    }

    AppText {
        style: AppTextStyles.regular16
        text: qsTr("Below is an example organizational scheme. Once chosen, you'll have the ability to edit and add users to specific groups.")
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }
}
