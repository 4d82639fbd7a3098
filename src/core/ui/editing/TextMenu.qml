import QtQuick

import Orvo.Ui

// The context menu of text fields. For read-only texts it only offers to copy and to select.
MenuPopup {
    id: root

    required property Item editor
    property var paste: null

    readonly property bool isSecret: (editor.echoMode ?? TextInput.Normal) !== TextInput.Normal
    readonly property bool canCopy: !isSecret && editor.selectedText !== ""

    text: qsTr("Text")
    entries: editor.readOnly ? [copying, choosingAll] : [undoing, cutting, copying, pasting, choosingAll]

    property MenuTextEntry undoing: MenuTextEntry {
        text: qsTr("Undo")
        action: root.editor.canUndo ? () => root.editor.undo() : null
    }
    property MenuTextEntry cutting: MenuTextEntry {
        text: qsTr("Cut")
        action: root.canCopy ? () => root.editor.cut() : null
    }
    property MenuTextEntry copying: MenuTextEntry {
        text: qsTr("Copy")
        action: root.canCopy ? () => root.editor.copy() : null
    }
    property MenuTextEntry pasting: MenuTextEntry {
        text: qsTr("Paste")
        action: root.paste ?? (root.editor.canPaste ? () => root.editor.paste() : null)
    }
    property MenuTextEntry choosingAll: MenuTextEntry {
        text: qsTr("Select all")
        action: root.editor.length > 0 ? () => root.editor.selectAll() : null
    }
}
