import QtQuick

// A view of another feature that belongs to one conversation.
Loader {
    id: root

    required property var interlocutor
    required property url view

    Component.onCompleted: {
        if (view.toString() !== "")
            setSource(view, {
                interlocutor: interlocutor
            });
    }
}
