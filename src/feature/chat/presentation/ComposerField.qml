import QtQuick

import Orvo.Ui

// The field of the composer. Enter asks to send; with Shift or Ctrl it begins a new line. On phones
// it always does.
FocusScope {
    id: root

    required property string hint
    // True when the clipboard had files, which went another way.
    property var pasteFiles: () => false
    property bool sendsByEnter: true
    readonly property TextEdit editor: sight.editor
    readonly property alias isInUse: sight.isInUse
    readonly property insets padding: AppTheme.textField.contentPadding
    readonly property real lowestHeight: padding.top + padding.bottom + sight.style.lineHeight

    signal submitted
    signal emojisRequested

    function writtenText(): string {
        return sight.writtenText();
    }

    function beginLine() {
        const place = editor.cursorPosition;
        editor.insert(place, "\n");
        editor.cursorPosition = place + 1;
    }

    function paste() {
        if (!pasteFiles())
            editor.paste();
    }

    implicitHeight: editor.implicitHeight + padding.top + padding.bottom
    // A click elsewhere takes the keyboard from the editor, which has it again with the chat.
    onActiveFocusChanged: {
        if (Window.activeFocusItem === root)
            editor.forceActiveFocus();
    }

    Rectangle {
        anchors.fill: parent
        radius: AppTheme.textField.decoration.cornerRadius
        border.width: AppTheme.textField.decoration.borderWidth
        border.color: sight.editor.activeFocus ? AppTheme.brandYellow : AppTheme.textField.decoration.borderColor
    }

    TapHandler {
        onTapped: sight.editor.forceActiveFocus(Qt.MouseFocusReason)
    }

    HoverHandler {
        cursorShape: Qt.IBeamCursor
    }

    ParagraphEditor {
        id: sight

        anchors.left: parent.left
        anchors.right: emojis.left
        anchors.top: parent.top
        anchors.bottom: parent.bottom
        anchors.leftMargin: root.padding.left
        anchors.rightMargin: 4
        anchors.topMargin: root.padding.top
        anchors.bottomMargin: root.padding.bottom
        name: root.hint
        paste: () => root.paste()

        Keys.onPressed: event => {
            const isEnter = [Qt.Key_Return, Qt.Key_Enter].includes(event.key);
            const isPaste = event.matches(StandardKey.Paste);
            event.accepted = isEnter || isPaste;
            if (isPaste)
                root.paste();
            else if (isEnter && (!root.sendsByEnter || event.modifiers & (Qt.ShiftModifier | Qt.ControlModifier)))
                root.beginLine();
            else if (isEnter)
                root.submitted();
        }
    }

    MisspellingMarks {
        anchors.fill: sight
        document: sight.editor.textDocument
        documentY: sight.editor.topPadding - sight.contentY
    }

    TapTargetIconButton {
        id: emojis

        anchors.right: parent.right
        anchors.rightMargin: AppTheme.isMobilePlatform ? 0 : root.padding.right // it has its own there
        anchors.bottom: parent.bottom
        anchors.bottomMargin: (root.lowestHeight - height) / 2
        icon: IconAssets.smiley
        text: qsTr("Emoji")
        action: () => root.emojisRequested()
    }

    AppText {
        anchors.fill: sight
        visible: sight.editor.length === 0 && sight.editor.preeditText === ""
        style: AppTheme.textField.hintStyle
        text: root.hint
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 12
        elide: Text.ElideRight
        Accessible.ignored: true
    }
}
