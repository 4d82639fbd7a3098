import QtQuick

import Orvo.Chat
import Orvo.Ui

// A chat's composer, as long as the chat is open.
Item {
    id: root

    property var interlocutor
    property bool isInSight: true
    property bool isInFront: true
    property var dialogs: []
    property var attachedToDialogs: []
    property var told: [] // by notices; empty: they are hidden

    width: 600
    height: 400

    Loader {
        id: chat

        anchors.bottom: parent.bottom
        width: parent.width
        height: Math.min(implicitHeight, 290)
        visible: root.isInSight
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

        onShow: message => root.told = [...root.told, message.text]
        onHide: root.told = [...root.told, ""]
    }

    onInterlocutorChanged: chat.setSource("qrc:/qt/qml/Orvo/Chat/ChatComposer.qml", {
        interlocutor,
        notices,
        isInFront: Qt.binding(() => isInFront && isInSight),
        focus: true
    })
}
