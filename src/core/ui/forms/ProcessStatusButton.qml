import QtQuick

import Orvo.Ui

// Shows the result of a form's request. Takes no space until there is a result.
Item {
    id: root

    required property int status // a DialogActionStatus
    required property string successText
    required property string errorText

    readonly property bool isSuccess: status === DialogActionStatus.Successful
    readonly property bool isShown: isSuccess || (status === DialogActionStatus.Error && errorText !== "")

    implicitWidth: message.implicitWidth
    implicitHeight: isShown ? message.implicitHeight : 0
    visible: isShown || resizing.running
    clip: resizing.running

    Behavior on implicitHeight {
        NumberAnimation {
            id: resizing

            duration: 300
        }
    }

    ScrollIntoView {
        item: root
        isShown: root.isShown
        withNext: true
        interval: resizing.duration + 50
    }

    SnackbarView {
        id: message

        width: parent.width
        visible: root.isShown
        message.text: root.isSuccess ? root.successText : root.errorText
        message.kind: root.isSuccess ? QVSnackbarMessageType.Success : QVSnackbarMessageType.Error
        message.icon: root.isSuccess ? IconAssets.checkmark_with_background : IconAssets.error
    }
}
