import QtQuick

import Orvo.Ui

Column {
    property alias message: text.message
    property alias textHeight: text.height
    readonly property int shownLength: text.length
    property alias pattern: preview.pattern
    readonly property string shownPreview: preview.getText(0, preview.length)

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
        id: preview

        width: parent.width
        style: AppTextStyles.regular12
        label: "Me: "
        message: text.message
    }
}
