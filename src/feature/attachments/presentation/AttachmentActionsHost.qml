pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Shows the actions for an attachment over its tile, while the tile is hovered or contains the
// focus. Clicks beside the buttons go to the tile. Phones have a sheet with the same actions.
Item {
    id: root

    required property peek attachment
    required property interlocutor interlocutor // of the chat
    property bool isOwn: false // sent by the user

    readonly property bool isInUse: hover.hovered || containsFocus(Window.activeFocusItem)
    property bool isBusy: false // an action is running, or its notice is visible

    function containsFocus(focused: Item): bool {
        for (let item = focused; item; item = item.parent) {
            if (item === parent)
                return true;
        }
        return false;
    }

    z: 1 // a control stacks its contentItem above its other children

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
            isTileClickable: (root.parent as KitTapArea).action !== null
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
