pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// What can be done with an attachment, shown over its tile: while the pointer is there, and while
// the tile or something in it has the keyboard. Clicks beside the buttons go to the tile. On phones
// a sheet offers the same.
Item {
    id: root

    required property peek attachment
    required property var interlocutor // whose chat it is in
    property bool isOwn: false // sent by the user

    readonly property bool isInUse: hover.hovered || hasKeyboard(Window.activeFocusItem)
    property bool isBusy: false // with what was begun here, which is still to be told

    function hasKeyboard(focused: Item): bool {
        for (let item = focused; item; item = item.parent) {
            if (item === parent)
                return true;
        }
        return false;
    }

    z: 1 // a control puts its content on top of its other children

    HoverHandler {
        id: hover
    }

    LazyView {
        anchors.fill: parent
        active: !AppTheme.isMobilePlatform && (root.isInUse || root.isBusy)

        view: AttachmentActions {
            attachment: root.attachment
            interlocutor: root.interlocutor
            isOwn: root.isOwn
            isShown: root.isInUse
            onIsBusyChanged: Qt.callLater(() => root.isBusy = isBusy)
        }
    }

    Loader {
        anchors.fill: parent
        Component.onCompleted: {
            if (!AppTheme.isMobilePlatform)
                return;
            setSource("AttachmentOptionsMenu.qml", {
                tile: root.parent,
                attachment: Qt.binding(() => root.attachment),
                interlocutor: root.interlocutor
            });
        }
    }
}
