pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The field of the composer. Enter asks to send; with Shift or Ctrl it begins a new line.
FocusScope {
    id: root

    required property string hint
    // True when the clipboard had files, which went another way.
    property var pasteFiles: () => false
    readonly property alias editor: input
    readonly property insets padding: AppTheme.textField.contentPadding

    signal submitted
    signal emojisRequested

    function beginLine() {
        const place = input.cursorPosition;
        input.insert(place, "\n");
        input.cursorPosition = place + 1;
    }

    function paste() {
        if (!pasteFiles())
            input.paste();
    }

    implicitHeight: input.implicitHeight + padding.top + padding.bottom
    // A click elsewhere takes the keyboard from the editor, which has it again with the chat.
    onActiveFocusChanged: {
        if (Window.activeFocusItem === root)
            input.forceActiveFocus();
    }

    Rectangle {
        anchors.fill: parent
        radius: AppTheme.textField.decoration.cornerRadius
        border.width: AppTheme.textField.decoration.borderWidth
        border.color: input.activeFocus ? AppTheme.brandYellow : AppTheme.textField.decoration.borderColor
    }

    TapHandler {
        onTapped: input.forceActiveFocus(Qt.MouseFocusReason)
    }

    HoverHandler {
        cursorShape: Qt.IBeamCursor
    }

    Flickable {
        id: sight

        function follow(cursor: rect) {
            if (cursor.y < contentY)
                contentY = cursor.y;
            else if (cursor.y + cursor.height > contentY + height)
                contentY = cursor.y + cursor.height - height;
        }

        anchors.left: parent.left
        anchors.right: emojis.left
        anchors.top: parent.top
        anchors.bottom: parent.bottom
        anchors.leftMargin: root.padding.left
        anchors.rightMargin: 4
        anchors.topMargin: root.padding.top
        anchors.bottomMargin: root.padding.bottom
        contentHeight: input.height
        boundsBehavior: Flickable.StopAtBounds
        clip: true

        AppScrollBar.vertical: AppScrollBar {}

        TextEdit {
            id: input

            readonly property textStyle style: AppTheme.textField.inputStyle

            width: sight.width - 8
            focus: true
            activeFocusOnTab: true
            selectByMouse: true
            textFormat: TextEdit.PlainText
            wrapMode: TextEdit.Wrap
            font: style.font
            color: style.color
            topPadding: -style.documentShift
            bottomPadding: style.documentShift
            selectionColor: AppTheme.selectedText
            selectedTextColor: color
            Keys.forwardTo: [extras]
            Accessible.role: Accessible.EditableText
            Accessible.name: root.hint
            Accessible.multiLine: true

            Component.onCompleted: style.setLineHeightOf(textDocument)
            onTextChanged: style.setLineHeightOf(textDocument)
            onCursorRectangleChanged: sight.follow(cursorRectangle)
            Keys.onPressed: event => {
                const isEnter = [Qt.Key_Return, Qt.Key_Enter].includes(event.key);
                const isPaste = event.matches(StandardKey.Paste);
                event.accepted = isEnter || isPaste;
                if (isPaste)
                    root.paste();
                else if (isEnter && event.modifiers & (Qt.ShiftModifier | Qt.ControlModifier))
                    root.beginLine();
                else if (isEnter)
                    root.submitted();
            }

            // A tab in a text would leave the keyboard without a way out.
            Keys.onTabPressed: nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
            Keys.onBacktabPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)

            EditorExtras {
                id: extras

                paste: () => root.paste()
            }

            cursorDelegate: FieldCursor {
                editor: input
            }
        }
    }

    MisspellingMarks {
        anchors.fill: sight
        document: input.textDocument
        documentY: input.topPadding - sight.contentY
    }

    TapTargetIconButton {
        id: emojis

        anchors.right: parent.right
        anchors.rightMargin: root.padding.right
        anchors.bottom: parent.bottom
        anchors.bottomMargin: (root.padding.top + root.padding.bottom + input.style.lineHeight - height) / 2
        icon: IconAssets.smiley
        text: qsTr("Emoji")
        focusPolicy: Qt.TabFocus
        action: () => root.emojisRequested()
    }

    AppText {
        anchors.fill: sight
        visible: input.length === 0 && input.preeditText === ""
        style: AppTheme.textField.hintStyle
        text: root.hint
        elide: Text.ElideRight
        Accessible.ignored: true
    }
}
