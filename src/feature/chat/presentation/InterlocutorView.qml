import QtQuick

import Orvo.Ui

// A view of another feature that belongs to one conversation.
Loader {
    id: root

    required property interlocutor interlocutor
    required property url view

    Component.onCompleted: {
        if (view.toString() !== "")
            setSource(view, {
                interlocutor: interlocutor
            });
    }
}
