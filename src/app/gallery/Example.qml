import QtQuick

import Orvo.Ui

// A control of the catalogue in its different states, below its name.
Column {
    property alias name: caption.text

    width: 320
    spacing: 12

    AppText {
        id: caption

        width: parent.width
        wrapMode: Text.Wrap
        style: AppTextStyles.semiBold13
        color: AppTheme.greyText
    }
}
