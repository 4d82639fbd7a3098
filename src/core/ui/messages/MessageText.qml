import QtQuick

import Orvo.Ui

// The text of a message, with emoticons and links. It can be selected and copied.
SelectableAppText {
    id: root

    property string message
    property bool isComplete: false

    function update() {
        if (isComplete)
            MessageTexts.show(message, style, textDocument);
    }

    function copy() {
        Clipboard.copyText(MessageTexts.written(selectionStart, selectionEnd, textDocument));
    }

    wrapMode: Text.Wrap
    Accessible.name: message

    Component.onCompleted: {
        isComplete = true;
        update();
    }
    onMessageChanged: update()
    onStyleChanged: update()
    onLinkActivated: link => MessageTexts.openLink(link)

    Keys.onPressed: event => {
        event.accepted = event.matches(StandardKey.Copy);
        if (event.accepted)
            copy();
    }
    Keys.onReturnPressed: event => {
        const link = MessageTexts.linkAt(cursorPosition, textDocument);
        event.accepted = link !== "";
        if (event.accepted)
            MessageTexts.openLink(link);
    }

    HoverHandler {
        cursorShape: root.hoveredLink ? Qt.PointingHandCursor : Qt.IBeamCursor
    }
}
