import QtQuick

import Orvo.Ui

// The cursor of an editor, which places it.
Item {
    id: root

    required property Item editor
    property cursorStyle look: AppTheme.textField.cursor
    readonly property bool isWindowShown: Window.visibility !== Window.Hidden

    function showAnew() {
        line.visible = true;
        if (blinking.running)
            blinking.restart();
    }

    // In the tray the editor keeps the keyboard, and would go on blinking.
    onIsWindowShownChanged: editor.cursorVisible = isWindowShown && editor.activeFocus && !editor.readOnly

    visible: editor.cursorVisible
    onXChanged: showAnew()
    onYChanged: showAnew()

    Rectangle {
        id: line

        anchors.verticalCenter: parent.verticalCenter
        width: root.look.width || 2
        height: root.look.height || parent.height
        color: root.look.width ? root.look.color : AppTheme.textDark
    }

    // An animation would have the window drawn all the time.
    Timer {
        id: blinking

        interval: Application.styleHints.cursorFlashTime / 2
        running: root.visible && interval > 0
        repeat: true
        onTriggered: line.visible = !line.visible
        onRunningChanged: line.visible = true
    }
}
