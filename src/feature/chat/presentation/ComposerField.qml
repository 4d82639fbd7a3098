import QtQuick

import Orvo.Ui

// The composer's text field. Enter sends the text; Shift+Enter and Ctrl+Enter begin a new line. On
// phones Enter always begins a new line.
FocusScope {
    id: root

    required property string hint
    // Returns true if the clipboard contained files, which are then not pasted as text.
    property var pasteFiles: () => false
    // Gets the texts before and after the pasted one. Returns true if the whole text is too long for
    // the editor.
    property var pasteLongText: (before, after, isByMiddleButton) => false
    property bool isLong: false // the editor shows only the beginning of a long text
    property bool sendsByEnter: true
    readonly property TextEdit editor: paragraphs.editor
    readonly property alias isInUse: paragraphs.isInUse
    // False as soon as an input method begins to compose a word.
    readonly property bool isEmpty: editor.length === 0 && editor.preeditText === ""
    readonly property insets padding: AppTheme.textField.contentPadding
    readonly property real singleLineHeight: padding.top + padding.bottom + paragraphs.style.lineHeight

    signal submitted
    signal emojisRequested
    signal copyRequested // of a long text
    signal removalRequested // of a long text
    signal undoRequested // of the paste of a long text

    function writtenText(): string {
        return paragraphs.writtenText();
    }

    function insertLineBreak() {
        if (isLong)
            return;
        const position = editor.cursorPosition;
        editor.insert(position, "\n");
        editor.cursorPosition = position + 1;
    }

    function pasteLongTextAt(start: int, end: int, isByMiddleButton: bool): bool {
        const before = WrittenText.between(0, start, editor.textDocument);
        const after = WrittenText.between(end, editor.length, editor.textDocument);
        return pasteLongText(before, after, isByMiddleButton);
    }

    function paste() {
        if (!pasteFiles() && !pasteLongTextAt(editor.selectionStart, editor.selectionEnd, false))
            editor.paste();
    }

    implicitHeight: editor.implicitHeight + padding.top + padding.bottom
    // After a click elsewhere in the chat, the focus returns only to this focus scope, which must
    // pass it on to the editor.
    onActiveFocusChanged: {
        if (Window.activeFocusItem === root)
            editor.forceActiveFocus();
    }

    Rectangle {
        anchors.fill: parent
        radius: AppTheme.textField.decoration.cornerRadius
        border.width: AppTheme.textField.decoration.borderWidth
        border.color: paragraphs.editor.activeFocus ? AppTheme.brandYellow : AppTheme.textField.decoration.borderColor
    }

    TapHandler {
        onTapped: paragraphs.editor.forceActiveFocus(Qt.MouseFocusReason)
    }

    HoverHandler {
        cursorShape: Qt.IBeamCursor
    }

    ParagraphEditor {
        id: paragraphs

        anchors.left: parent.left
        anchors.right: emojis.left
        anchors.top: parent.top
        anchors.bottom: parent.bottom
        anchors.leftMargin: root.padding.left
        anchors.rightMargin: 4
        anchors.topMargin: root.padding.top
        anchors.bottomMargin: root.padding.bottom
        name: root.hint
        editor.readOnly: root.isLong
        paste: () => root.paste()
        copy: root.isLong ? () => root.copyRequested() : null

        Keys.onPressed: event => {
            const isEnter = [Qt.Key_Return, Qt.Key_Enter].includes(event.key);
            const isPaste = event.matches(StandardKey.Paste);
            const isUndo = root.isLong && event.matches(StandardKey.Undo);
            const isAllSelected = root.isLong && root.editor.selectionEnd - root.editor.selectionStart === root.editor.length;
            const isCut = isAllSelected && event.matches(StandardKey.Cut);
            const isRemoval = isCut || (isAllSelected && [Qt.Key_Backspace, Qt.Key_Delete].includes(event.key));
            event.accepted = isEnter || isPaste || isUndo || isRemoval;
            if (isCut)
                root.copyRequested();
            if (isPaste)
                root.paste();
            else if (isUndo)
                root.undoRequested();
            else if (isRemoval)
                root.removalRequested();
            else if (isEnter && (!root.sendsByEnter || event.modifiers & (Qt.ShiftModifier | Qt.ControlModifier)))
                root.insertLineBreak();
            else if (isEnter)
                root.submitted();
        }
    }

    // The editor pastes shorter texts itself.
    MouseArea {
        anchors.fill: paragraphs
        acceptedButtons: Qt.MiddleButton
        cursorShape: undefined // keeps the editor's cursor shape
        onPressed: mouse => {
            const place = mapToItem(root.editor, mouse.x, mouse.y);
            const position = root.editor.positionAt(place.x, place.y);
            mouse.accepted = root.pasteLongTextAt(position, position, true);
        }
    }

    MisspellingMarks {
        anchors.fill: paragraphs
        document: paragraphs.editor.textDocument
        documentY: paragraphs.editor.topPadding - paragraphs.contentY
    }

    TapTargetIconButton {
        id: emojis

        anchors.right: parent.right
        anchors.rightMargin: AppTheme.isMobilePlatform ? 0 : root.padding.right // the button has its own margin there
        anchors.bottom: parent.bottom
        anchors.bottomMargin: (root.singleLineHeight - height) / 2
        visible: !root.isLong
        icon: IconAssets.smiley
        text: qsTr("Emoji")
        action: () => root.emojisRequested()
    }

    TapTargetIconButton {
        anchors.centerIn: emojis
        visible: root.isLong
        icon: IconAssets.trash
        text: qsTr("Remove text")
        action: () => root.removalRequested()
    }

    AppText {
        anchors.fill: paragraphs
        visible: root.isEmpty
        style: AppTheme.textField.hintStyle
        text: root.hint
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 12
        elide: Text.ElideRight
        Accessible.ignored: true
    }
}
