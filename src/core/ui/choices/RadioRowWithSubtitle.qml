import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A radio button with a title and a subtitle.
RowLayout {
    id: root

    required property string title
    required property string subtitle
    property alias value: radio.value
    property alias groupValue: radio.groupValue
    property alias action: radio.action

    spacing: 16

    AppRadio {
        id: radio

        value: undefined
        Accessible.name: root.title
        Accessible.description: root.subtitle
    }

    ColumnLayout {
        spacing: 0

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular16
            text: root.title
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular13
            text: root.subtitle
            wrapMode: Text.Wrap
            maximumLineCount: 4
            elide: Text.ElideRight
            Accessible.ignored: true
        }
    }
}
