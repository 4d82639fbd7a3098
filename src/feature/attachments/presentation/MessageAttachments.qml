pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// The previews of a message's attachments, below its text.
Item {
    id: root

    required property var message // with text, attachments and isOwn
    property string heading // sender and time, read by screen readers before each file
    required property bool isTextShown // the text was visible before the attachments were known
    required property interlocutor interlocutor // of the chat
    required property Item bubble // of the text
    required property real widest
    property bool isCurrent: false // whether this message has the focus
    property bool isEntering: false // takeFocus() is looking for the first tile
    readonly property bool areTilesReachable: isCurrent || isEntering // by Tab

    property PeeksCubit cubit: PeeksCubit {}
    readonly property messagePreviews previews: cubit.state
    readonly property bool replacesText: previews.replacesText
    readonly property bool continuesText: previews.hasRow
    readonly property real captionWidth: {
        if (isCardInside)
            return 320;
        return previews.hasRow ? caption.implicitWidth : 0;
    }
    // Phones show a page's picture in the bubble, below the text.
    readonly property bool isCardInside: AppTheme.isMobilePlatform && previews.hasCard
    readonly property real insideHeight: isCardInside ? card.height : 0

    // The visible parts, from top to bottom.
    readonly property var parts: (isCardInside ? [card, picture, pictures, files] : [caption, picture, pictures, files, card]).filter(part => part.isShown)
    readonly property bool isEmpty: parts.length === 0 && !replacesText
    readonly property real firstWidth: parts.length > 0 ? parts[0].filledWidth : 0
    readonly property real lastWidth: parts.length > 0 ? parts[parts.length - 1].filledWidth : 0

    function requestPeeks(): void {
        cubit.requestPeeks(message.text, message.attachments, isTextShown);
    }

    function besideEdge(part: Item): real {
        return message.isOwn ? width - part.width : 0;
    }

    function below(part: Item): real {
        return part.isShown ? part.y + part.height + 3 : part.y;
    }

    function containsItem(item: Item): bool {
        for (let place = item; place; place = place.parent) {
            if (place === root)
                return true;
        }
        return false;
    }

    // Focuses the first tile, or this item while the tiles are loading.
    function takeFocus(): void {
        isEntering = true;
        const tile = nextItemInFocusChain(true);
        // Not first this item and then the tile, because screen readers would read both.
        if (containsItem(tile))
            tile.forceActiveFocus(Qt.TabFocusReason);
        else
            forceActiveFocus();
        isEntering = false;
    }

    // Tiles are replaced while more previews are loaded. The focus moves to the new ones. The parent
    // has it if the focused tile is gone already.
    function keepFocus(): void {
        const focused = Window.activeFocusItem;
        if (focused === parent || (containsItem(focused) && (focused === root || !focused.visible)))
            takeFocus();
    }

    Component.onCompleted: requestPeeks()
    onPreviewsChanged: Qt.callLater(keepFocus)
    onMessageChanged: requestPeeks()
    onVisibleChanged: cubit.setShown(visible)

    width: widest
    implicitHeight: {
        if (parts.length > 0)
            return below(isCardInside ? files : card) - 3;
        return replacesText ? 60 : 0; // space for previews that are still loading
    }

    LinkPreviewCard {
        id: caption

        readonly property real filledWidth: width

        x: root.besideEdge(this)
        width: root.bubble.width
        isShown: root.previews.hasRow
        attachment: root.previews.row
        interlocutor: root.interlocutor
        isOwn: root.message.isOwn
        isReachable: root.areTilesReachable
        textHeight: root.bubble.height
    }

    ImageAttachmentTile {
        id: picture

        readonly property real filledWidth: width
        readonly property size tile: attachment.tileSize(root.widest)

        x: root.besideEdge(this)
        y: root.below(root.isCardInside ? card : caption)
        width: tile.width
        height: tile.height
        isShown: root.previews.pictures.length === 1
        attachment: root.previews.pictures[0] ?? root.previews.card
        heading: root.heading
        interlocutor: root.interlocutor
        isReachable: root.areTilesReachable
    }

    TileGrid {
        id: pictures

        readonly property int count: root.previews.pictures.length
        readonly property bool isShown: count > 1
        readonly property real filledWidth: count < columns ? width * count / columns : width

        y: root.below(picture)
        width: root.widest
        height: implicitHeight
        visible: isShown
        columns: AppTheme.isMobilePlatform && count === 2 ? 2 : 3
        spacing: 3
        runSpacing: 3
        alignment: root.message.isOwn ? Qt.AlignRight : Qt.AlignLeft

        Repeater {
            model: pictures.isShown ? pictures.count : 0

            ImageAttachmentTile {
                required property int index

                // TileGrid ignores items without a height.
                height: Math.max(1, AppTheme.isMobilePlatform ? width : width * 11 / 16)
                attachment: root.previews.pictures[index] ?? root.previews.card
                heading: root.heading
                interlocutor: root.interlocutor
                isReachable: root.areTilesReachable
            }
        }
    }

    TileGrid {
        id: files

        readonly property int count: root.previews.files.length
        readonly property bool isShown: count > 0
        readonly property real filledWidth: count < columns ? width / 2 : width

        y: root.below(pictures)
        width: root.widest
        height: implicitHeight
        visible: isShown
        columns: AppTheme.isMobilePlatform ? 1 : 2
        spacing: 3
        runSpacing: 3
        alignment: root.message.isOwn ? Qt.AlignRight : Qt.AlignLeft

        Repeater {
            model: files.count

            FileAttachmentCard {
                required property int index

                attachment: root.previews.files[index] ?? root.previews.card
                heading: root.heading
                interlocutor: root.interlocutor
                isOwn: root.message.isOwn
                isReachable: root.areTilesReachable
            }
        }
    }

    ImageLinkPreview {
        id: card

        readonly property real filledWidth: width

        x: root.besideEdge(this)
        y: root.isCardInside ? 0 : root.below(files)
        width: root.isCardInside ? root.bubble.width : Math.round(root.widest * 0.36)
        isInside: root.isCardInside
        isShown: root.previews.hasCard
        attachment: root.previews.card
        interlocutor: root.interlocutor
        isReachable: root.areTilesReachable
    }
}
