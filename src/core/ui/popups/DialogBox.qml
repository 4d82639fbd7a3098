import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The white box of a dialog. Where the window is too low for it, its content scrolls.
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
            clip: contentHeight > height // what stands out of it is seen otherwise
            barStyle: AppTheme.smallScrollbar

            content: ColumnLayout {
                id: column

                spacing: root.spacing
            }
        }
    }
}
