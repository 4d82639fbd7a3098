import QtQuick

import Orvo.Ui

// A view that can be clicked, also with the keyboard. Without an action it is disabled.
KitControl {
    id: root

    // What the button shows or, without letters on it, what screen readers say.
    property string text
    property string explanation // what they say besides
    property var action: null
    property real reach: 0 // clicks count also so far beside it
    property bool takesClicks: true // false: they go to what lies below
    readonly property alias pressed: pointer.pressed
    // The mouse is on it, or a finger presses it.
    readonly property bool isTouched: hovered || pressed

    // The next click does the opposite, such as folding: a double click counts once.
    property bool isToggle: false
    property double toggledAt: 0

    // On desktops a click leaves the keyboard where somebody is writing. A tap ends the writing.
    property bool keepsEditorFocus: !AppTheme.isMobilePlatform

    function isWriting(): bool {
        const editor = Window.activeFocusItem;
        return (editor instanceof TextEdit || editor instanceof TextInput) && !editor.readOnly;
    }

    function click() {
        if (enabled && action)
            action();
    }

    enabled: action !== null
    hoverEnabled: enabled && !AppTheme.isMobilePlatform // a finger would seem to stay
    focusPolicy: Qt.StrongFocus
    implicitWidth: Math.ceil(implicitContentWidth) + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    Keys.onPressed: event => {
        event.accepted = [Qt.Key_Space, Qt.Key_Return, Qt.Key_Enter].includes(event.key);
        // A key that is held down counts once.
        if (event.accepted && !event.isAutoRepeat)
            click();
    }

    Accessible.role: Accessible.Button
    Accessible.name: text
    Accessible.description: explanation
    Accessible.onPressAction: click()

    background: FocusFrame {
        visible: root.visualFocus
    }

    MouseArea {
        id: pointer

        anchors.fill: parent
        anchors.margins: -root.reach
        z: -1
        enabled: root.takesClicks
        cursorShape: root.enabled && root.action ? Qt.PointingHandCursor : Qt.ArrowCursor
        onPressed: {
            if (root.focusPolicy & Qt.ClickFocus && !(root.keepsEditorFocus && root.isWriting()))
                root.forceActiveFocus(Qt.MouseFocusReason);
        }
        onClicked: {
            const now = Date.now(); // which may be set back meanwhile
            if (root.isToggle && Math.abs(now - root.toggledAt) < Application.styleHints.mouseDoubleClickInterval)
                return;
            root.toggledAt = now;
            root.click();
        }
    }
}
