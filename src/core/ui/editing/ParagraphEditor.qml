pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A multi-line editor that scrolls with its cursor. Its `Keys` handlers get keys before the editor.
Flickable {
    id: root

    property textStyle style: AppTheme.textField.inputStyle
    property color color: style.color
    property string name // for screen readers
    property cursorStyle cursor: AppTheme.textField.cursor
    // Replaces the editor's own paste function, for editors that also accept files.
    property var paste: null
    // Replaces the editor's own copy function, for editors that show only a part of a text.
    property var copy: null
    readonly property alias editor: input
    readonly property alias isInUse: extras.isInUse

    function writtenText(): string {
        return WrittenText.between(0, input.length, input.textDocument);
    }

    function scrollTo(cursor: rect) {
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
        selectByMouse: !AppTheme.isMobilePlatform // dragging with a finger scrolls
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
            const isCut = event.matches(StandardKey.Cut) && !readOnly;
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

        // Sets the text that the middle mouse button pastes. Called after Qt has set its own
        // version, to replace it.
        function offerSelection() {
            if (selectedText !== "")
                Clipboard.offerSelection(writtenSelection());
        }

        function copy() {
            if (selectedText !== "" && root.copy)
                root.copy();
            else if (selectedText !== "")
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
        onCursorRectangleChanged: root.scrollTo(cursorRectangle)

        // Tab doesn't insert a tab, because keyboard users couldn't leave the editor otherwise.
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
