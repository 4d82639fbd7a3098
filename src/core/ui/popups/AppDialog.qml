import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog with a question and a row of equally wide buttons.
DialogBox {
    id: root

    property string title
    property string text // explains the choice
    property string error // why the chosen action has failed
    property alias answerSpacing: answers.spacing
    default property alias buttons: answers.data

    width: 555
    implicitWidth: 555
    leftPadding: AppTheme.dialogFrame.contentPadding.left
    topPadding: AppTheme.dialogFrame.contentPadding.top
    rightPadding: AppTheme.dialogFrame.contentPadding.right
    bottomPadding: AppTheme.dialogFrame.contentPadding.bottom

    Accessible.name: title

    body: [
        AppText {
            Layout.fillWidth: true
            style: AppTheme.dialogFrame.titleStyle
            text: root.title
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
        },
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            style: AppTheme.dialogTexts.bodyStyle
            text: root.text
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
        },
        InlineErrorMessage {
            Layout.fillWidth: true
            visible: text !== ""
            text: root.error
        },
        TileGrid {
            id: answers

            Layout.fillWidth: true
            columns: children.length
            isEven: true
            spacing: 16
            runSpacing: 16
        }
    ]
}
