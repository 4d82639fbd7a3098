pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// An editor of several lines, which scrolls with its cursor. Its own `Keys` see them first.
Flickable {
    id: root

    property textStyle style: AppTheme.textField.inputStyle
    property color color: style.color
    property string name // what screen readers say
    property cursorStyle cursor: AppTheme.textField.cursor
    // For editors that take more than texts.
    property var paste: null
    readonly property alias editor: input
    readonly property alias isInUse: extras.isInUse

    function writtenText(): string {
        return WrittenText.between(0, input.length, input.textDocument);
    }

    function follow(cursor: rect) {
        if (cursor.y < contentY)
            contentY = cursor.y;
        else if (cursor.y + cursor.height > contentY + height)
            contentY = cursor.y + cursor.height - height;
    }

    implicitHeight: input.implicitHeight
    contentHeight: input.height
    boundsBehavior: Flickable.StopAtBounds
    clip: true

    AppScrollBar.vertical: AppScrollBar {}

    TextEdit {
        id: input

        width: root.width - 8
        focus: true
        activeFocusOnTab: true
        selectByMouse: !AppTheme.isMobilePlatform // a finger scrolls
        activeFocusOnPress: !AppTheme.isMobilePlatform
        textFormat: TextEdit.PlainText
        wrapMode: TextEdit.Wrap
        font: root.style.font
        color: root.color
        topPadding: -root.style.documentShift
        bottomPadding: root.style.documentShift
        selectionColor: AppTheme.selectedText
        selectedTextColor: root.style.color
        Keys.forwardTo: [extras, root]
        Keys.onPressed: event => {
            const isCut = event.matches(StandardKey.Cut);
            event.accepted = isCut || event.matches(StandardKey.Copy);
            if (isCut)
                cut();
            else if (event.accepted)
                copy();
        }
        Accessible.role: Accessible.EditableText
        Accessible.name: root.name
        Accessible.multiLine: true

        function writtenSelection(): string {
            return WrittenText.between(selectionStart, selectionEnd, textDocument);
        }

        // For the middle mouse button, after Qt has offered its own.
        function offerSelection() {
            if (selectedText !== "")
                Clipboard.offerSelection(writtenSelection());
        }

        function copy() {
            if (selectedText !== "")
                Clipboard.copyText(writtenSelection());
        }

        function cut() {
            copy();
            remove(selectionStart, selectionEnd);
        }

        Component.onCompleted: root.style.setLineHeightOf(textDocument)
        onTextChanged: {
            WrittenText.removeObjects(textDocument);
            root.style.setLineHeightOf(textDocument);
        }
        onSelectedTextChanged: Qt.callLater(offerSelection)
        onCursorRectangleChanged: root.follow(cursorRectangle)

        // A tab in a text would leave the keyboard without a way out.
        Keys.onTabPressed: nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
        Keys.onBacktabPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)

        JoinedEmojis {
            document: input.textDocument
        }

        EditorExtras {
            id: extras

            paste: root.paste
        }

        cursorDelegate: FieldCursor {
            editor: input
            look: root.cursor
        }
    }
}
