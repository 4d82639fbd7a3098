import QtQuick

import Orvo.Ui

// The cursor of an editor. The editor sets its position.
Item {
    id: root

    required property Item editor
    property cursorStyle look: AppTheme.textField.cursor
    readonly property bool isWindowShown: Window.visibility !== Window.Hidden

    function restartBlinking() {
        line.visible = true;
        if (blinking.running)
            blinking.restart();
    }

    // In a window that is hidden in the tray, the editor keeps the focus and the cursor would go on
    // blinking.
    onIsWindowShownChanged: editor.cursorVisible = isWindowShown && editor.activeFocus && !editor.readOnly

    visible: editor.cursorVisible
    onXChanged: restartBlinking()
    onYChanged: restartBlinking()

    Rectangle {
        id: line

        anchors.verticalCenter: parent.verticalCenter
        width: root.look.width || 2
        height: root.look.height || parent.height
        color: root.look.width ? root.look.color : AppTheme.textDark
    }

    // Not an animation, which would redraw the window continuously.
    Timer {
        id: blinking

        interval: Application.styleHints.cursorFlashTime / 2
        running: root.visible && interval > 0
        repeat: true
        onTriggered: line.visible = !line.visible
        onRunningChanged: line.visible = true
    }
}
