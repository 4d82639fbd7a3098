import QtQuick

import Orvo.Ui

// Shows a control in several states below its name.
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
