import QtQuick

import Orvo.Ui

Column {
    property alias message: text.message
    property alias textHeight: text.height

    width: 300
    height: 400
    spacing: 8

    MessageText {
        id: text

        width: parent.width
        style: AppTextStyles.regular14
        focus: true
    }
    MessagePreviewText {
        width: parent.width
        style: AppTextStyles.regular12
        label: "Me: "
        message: text.message
    }
}
