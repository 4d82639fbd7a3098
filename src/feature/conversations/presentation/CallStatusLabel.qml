import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Shows a conversation's call in its row, in place of the last message.
RowLayout {
    id: root

    property string text

    spacing: 8

    SvgIcon {
        icon: IconAssets.call_start
        size: 20
        tint: AppTheme.green
    }

    AppText {
        text: root.text
        style: AppTheme.listItems.detailStyle
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        Layout.fillWidth: true
        Accessible.ignored: true
    }
}
