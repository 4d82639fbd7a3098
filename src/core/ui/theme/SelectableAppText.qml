import QtQuick

import Orvo.Ui

// A text that can be selected and copied.
TextEdit {
    id: root

    property textStyle style: AppTextStyles.bold20

    readOnly: true
    selectByMouse: !AppTheme.isMobilePlatform // dragging with a finger scrolls
    selectByKeyboard: true
    activeFocusOnTab: true
    Keys.forwardTo: [extras]
    font: style.font
    color: style.color.valid ? style.color : palette.windowText
    topPadding: -style.documentShift
    bottomPadding: style.documentShift
    selectionColor: AppTheme.selectedText
    selectedTextColor: color
    textFormat: TextEdit.PlainText
    // A new text resets the document's line height.
    onTextChanged: style.setLineHeightOf(textDocument)
    onStyleChanged: style.setLineHeightOf(textDocument)

    Accessible.role: Accessible.StaticText
    Accessible.name: text

    EditorExtras {
        id: extras
    }

    // The cursor, because Qt shows none in read-only texts. Phones don't need it.
    Rectangle {
        x: root.cursorRectangle.x
        y: root.cursorRectangle.y
        width: 1
        height: root.cursorRectangle.height
        visible: root.activeFocus && root.selectByMouse
        color: root.color
    }
}
