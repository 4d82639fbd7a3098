import QtQuick

import Orvo.Ui

// The text of a message, with emoticons and links. It can be selected and copied.
SelectableAppText {
    id: root

    property string message
    property Item labelledBy // screen readers read its name before the message
    property real maxWidth: width
    property bool isComplete: false

    // Long texts would freeze the window, so they are shown in steps of this many characters.
    readonly property int step: 10000
    property int shownLength: step

    // Whether a click has placed the cursor. Enter opens a link only if the keyboard has led to it,
    // because after a click the user may want to go on writing.
    property bool isCursorClicked: false

    function update() {
        if (!isComplete)
            return;
        MessageTexts.show(message, shownLength, qsTr("Show more"), style, textDocument);
        alignColumns();
    }

    function alignColumns() {
        if (isComplete && message.includes("\t"))
            MessageTexts.alignColumns(maxWidth, textDocument);
    }

    signal growing // the user has asked for more of the message

    function open(link: string) {
        if (MessageTexts.openLink(link))
            return;
        growing();
        shownLength += step;
        update();
    }

    function writtenSelection(): string {
        return MessageTexts.written(selectionStart, selectionEnd, message, textDocument);
    }

    // The middle mouse button pastes the selection. Qt would paste it without emoticon codes, so
    // this function replaces Qt's text. Qt sets that text only after selectedTextChanged, so call
    // this function later.
    function offerSelection() {
        if (selectedText !== "")
            Clipboard.offerSelection(writtenSelection());
    }

    function copy() {
        Clipboard.copyText(writtenSelection());
    }

    wrapMode: Text.Wrap
    Accessible.name: message.slice(0, shownLength)

    Component.onCompleted: {
        isComplete = true;
        update();
    }
    onMessageChanged: {
        shownLength = step;
        update();
    }
    onStyleChanged: update()
    onMaxWidthChanged: alignColumns()
    onLinkActivated: link => open(link)
    onSelectedTextChanged: Qt.callLater(offerSelection)
    onCursorPositionChanged: isCursorClicked = pointer.active
    onActiveFocusChanged: {
        if (!activeFocus && Window.active) // the focus has moved within the window
            isCursorClicked = false;
    }

    Keys.onPressed: event => {
        event.accepted = event.matches(StandardKey.Copy);
        if (event.accepted)
            copy();
    }
    Keys.onReturnPressed: event => {
        const link = isCursorClicked ? "" : MessageTexts.linkAt(cursorPosition, textDocument);
        event.accepted = link !== "";
        if (event.accepted)
            open(link);
    }

    PointHandler {
        id: pointer

        onActiveChanged: {
            if (active)
                root.isCursorClicked = true;
        }
    }

    HoverHandler {
        cursorShape: root.hoveredLink ? Qt.PointingHandCursor : Qt.IBeamCursor
    }
}
