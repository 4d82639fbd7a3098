import QtQuick

import Orvo.Chat
import Orvo.Ui

// The composer of an open chat.
Item {
    id: root

    property var interlocutor
    property string composer: "ChatComposer"
    property bool isChatVisible: true
    property bool isInFront: true
    property var dialogs: []
    property var attachedToDialogs: []
    property var shownNotices: [] // texts of notices; empty: the notice was hidden

    width: 600
    height: 400

    Loader {
        id: chat

        anchors.bottom: parent.bottom
        width: parent.width
        height: Math.min(implicitHeight, 290)
        visible: root.isChatVisible
        focus: true
    }

    Connections {
        target: AppNavigator

        function onChatDialogRequested(name, interlocutor, attached) {
            root.attachedToDialogs = [...root.attachedToDialogs, attached];
            root.dialogs = [...root.dialogs, `${name} ${interlocutor.id} ${attached.isByStrangerRule}`];
        }
    }

    SnackbarController {
        id: notices

        onShow: message => root.shownNotices = [...root.shownNotices, message.text]
        onHide: root.shownNotices = [...root.shownNotices, ""]
    }

    onInterlocutorChanged: chat.setSource(`qrc:/qt/qml/Orvo/Chat/${composer}.qml`, {
        interlocutor,
        notices,
        isInFront: Qt.binding(() => isInFront && isChatVisible),
        focus: true
    })
}
