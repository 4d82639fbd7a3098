import QtQuick

import Orvo.Ui

// The base of all buttons: an area that reacts to clicks, Enter and Space. Without an action it is
// disabled.
KitControl {
    id: root

    // The label, or the name for screen readers if the button shows no text.
    property string text
    property string explanation // additional description for screen readers
    property var action: null
    property real hitMargin: 0 // clicks this far outside the area count, too
    property bool takesClicks: true // false: clicks go to the items below
    readonly property alias pressed: pointer.pressed
    property bool hasShownFocus: visualFocus // whether the focus frame is visible
    // True while the mouse is over the area or a finger presses it.
    readonly property bool isTouched: hovered || pressed

    // For an action that the next click would undo, such as expanding: a double click counts once.
    property bool isToggle: false
    property double toggledAt: 0

    // Whether a text field keeps the focus when this area is clicked. On phones it loses the focus,
    // so that the on-screen keyboard closes.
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
    hoverEnabled: enabled && !AppTheme.isMobilePlatform // a tap would leave it hovered
    focusPolicy: Qt.StrongFocus
    implicitWidth: Math.ceil(implicitContentWidth) + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    // A row that Tab skips keeps the focus after a click, without a frame. Users who then type a text
    // don't expect its spaces to open the row again.
    Keys.enabled: hasShownFocus || focusPolicy !== Qt.ClickFocus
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
        anchors.margins: -root.hitMargin
        z: -1
        enabled: root.takesClicks
        cursorShape: root.enabled && root.action ? Qt.PointingHandCursor : Qt.ArrowCursor
        onPressed: {
            if (root.focusPolicy & Qt.ClickFocus && !(root.keepsEditorFocus && root.isWriting()))
                root.forceActiveFocus(Qt.MouseFocusReason);
        }
        onClicked: {
            const now = Date.now(); // may be lower than `toggledAt` if the system clock was changed
            if (root.isToggle && Math.abs(now - root.toggledAt) < Application.styleHints.mouseDoubleClickInterval)
                return;
            root.toggledAt = now;
            root.click();
        }
    }
}
