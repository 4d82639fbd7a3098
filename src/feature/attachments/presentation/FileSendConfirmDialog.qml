pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Attachments
import Orvo.Ui

// Asks before pasted files are sent. Without `content` it shows `message` instead.
LazyView {
    id: root

    property var content: null
    property string message
    property string title

    view: content ? question : notice

    Component {
        id: question

        ClipboardSendConfirmDialog {
            pasted: root.content
        }
    }

    Component {
        id: notice

        TitledDialog {
            title: root.title

            SnackbarView {
                Layout.fillWidth: true
                message.text: root.message
                message.kind: QVSnackbarMessageType.Info
                message.icon: IconAssets.info
            }
        }
    }
}
