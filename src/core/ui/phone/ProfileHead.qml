import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The picture, name and description at the top of a profile on a phone.
ColumnLayout {
    id: root

    required property string name
    required property string description
    default property alias picture: frame.content

    spacing: 4

    ContentBox {
        id: frame

        Layout.alignment: Qt.AlignHCenter
        Layout.bottomMargin: 12
    }

    ChangingText {
        style: AppTextStyles.bold20
        text: root.name
        horizontalAlignment: Text.AlignHCenter
        maximumLineCount: 4
        Accessible.role: Accessible.Heading
        Layout.fillWidth: true
    }

    ShortenedText {
        visible: text !== ""
        style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
        whole: root.description
        horizontalAlignment: Text.AlignHCenter
        maximumLineCount: 8
        Layout.fillWidth: true
    }
}
