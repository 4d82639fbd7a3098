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

        function onPushRequested(name, attached, values) {
            root.dialogs = [...root.dialogs, `${name} ${attached} ${values.id}/${values.type}`];
        }
    }

    onInterlocutorChanged: chat.setSource("qrc:/qt/qml/Orvo/Chat/ChatComposer.qml", {
        interlocutor,
        focus: true
    })
}
