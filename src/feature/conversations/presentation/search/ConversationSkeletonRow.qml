import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A placeholder for a row while a search is running.
Item {
    ColumnLayout {
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        anchors.margins: 12
        spacing: 8

        RowLayout {
            spacing: 16

            SkeletonBox {
                implicitWidth: 20
                implicitHeight: 20
                radius: 10
            }
            SkeletonBox {
                implicitWidth: 160
                implicitHeight: AppTheme.listItems.titleStyle.lineHeight
                radius: 12
            }
            Item {
                Layout.fillWidth: true
            }
            SkeletonBox {
                implicitWidth: 71
                implicitHeight: AppTheme.listItems.titleStyle.lineHeight
                radius: 12
            }
        }

        SkeletonBox {
            implicitHeight: AppTheme.listItems.detailStyle.lineHeight + 4
            radius: 12
            Layout.fillWidth: true
            Layout.rightMargin: 128
        }
    }
}
