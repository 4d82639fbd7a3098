import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The white box of a dialog. Its content scrolls if the window is too low.
ContentBox {
    id: root

    default property alias body: column.data

    spacing: 32

    Accessible.role: Accessible.Dialog

    background: Rectangle {
        radius: AppTheme.dialogFrame.cornerRadius
        color: AppTheme.white
    }

    content: Item {
        implicitWidth: column.implicitWidth
        implicitHeight: area.implicitHeight

        ScrollArea {
            id: area

            width: parent.width + barSpace
            height: parent.height
            barSpace: root.rightPadding
            clip: contentHeight > height // only when needed, because it cuts off focus frames
            barStyle: AppTheme.smallScrollbar

            content: ColumnLayout {
                id: column

                spacing: root.spacing
            }
        }
    }
}
