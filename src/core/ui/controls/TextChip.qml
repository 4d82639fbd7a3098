import QtQuick

import Orvo.Ui

ContentBox {
    property alias text: label.text

    horizontalPadding: 8
    verticalPadding: 4

    background: Rectangle {
        radius: 15
        color: AppTheme.greyBackground
    }

    AppText {
        id: label

        style: AppTextStyles.regular12.withColor(AppTheme.chipText)
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
    }
}
