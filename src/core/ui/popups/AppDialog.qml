import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A question with its answers, which share the width.
ContentBox {
    id: root

    property string title
    default property alias buttons: answers.data

    width: 555
    implicitWidth: 555
    leftPadding: AppTheme.dialogFrame.contentPadding.left
    topPadding: AppTheme.dialogFrame.contentPadding.top
    rightPadding: AppTheme.dialogFrame.contentPadding.right
    bottomPadding: AppTheme.dialogFrame.contentPadding.bottom

    Accessible.role: Accessible.Dialog
    Accessible.name: title

    background: Rectangle {
        radius: AppTheme.dialogFrame.cornerRadius
        color: AppTheme.white
    }

    content: ColumnLayout {
        spacing: 32

        AppText {
            Layout.fillWidth: true
            style: AppTheme.dialogFrame.titleStyle
            text: root.title
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
        }

        RowLayout {
            id: answers

            spacing: 16
            Component.onCompleted: {
                for (const button of Array.from(children)) {
                    button.Layout.fillWidth = true;
                    button.Layout.fillHeight = true;
                    button.Layout.preferredWidth = 1;
                }
            }
        }
    }
}
