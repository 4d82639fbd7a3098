import QtQuick

import Orvo.Chat
import Orvo.Ui

// A chat's composer, as long as the chat is open.
Item {
    id: root

    property var interlocutor
    property bool isInSight: true
    property var dialogs: []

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
            root.dialogs = [...root.dialogs, `${name} ${interlocutor.id} ${attached}`];
        }
    }

    onInterlocutorChanged: chat.setSource("qrc:/qt/qml/Orvo/Chat/ChatComposer.qml", {
        interlocutor,
        focus: true
    })
}
