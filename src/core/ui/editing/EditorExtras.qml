pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// What Qt's editors lack: the usual menu, and a Backspace that removes a flag or a family at once.
// Goes into a TextInput or a TextEdit, whose keys are forwarded to it.
Item {
    id: root

    readonly property Item editor: parent
    // A field with the keyboard or its menu open looks the same.
    readonly property bool isInUse: editor.activeFocus || isMenuOpen
    property bool isMenuOpen: false
    // For editors that take more than texts.
    property var paste: null

    function openMenu(place: point, byKeyboard: bool) {
        editor.forceActiveFocus(Qt.MouseFocusReason);
        isMenuOpen = true;
        menu.createObject(root).openAt(editor, place, byKeyboard);
    }

    function removeLetterBefore(end: int): bool {
        const start = Graphemes.startBefore(editor.getText(0, end), end);
        if (end - start > 1)
            editor.remove(start, end);
        return end - start > 1;
    }

    anchors.fill: parent

    Keys.onPressed: event => {
        const isMenuKey = event.key === Qt.Key_Menu || (event.key === Qt.Key_F10 && event.modifiers === Qt.ShiftModifier);
        const isPlainBackspace = event.key === Qt.Key_Backspace && event.modifiers === Qt.NoModifier;
        event.accepted = isMenuKey;
        if (isMenuKey)
            openMenu(Qt.point(editor.cursorRectangle.x, editor.cursorRectangle.y + editor.cursorRectangle.height), true);
        else if (isPlainBackspace && !editor.readOnly && editor.selectedText === "")
            event.accepted = removeLetterBefore(editor.cursorPosition);
    }

    Component {
        id: menu

        TextMenu {
            editor: root.editor
            paste: root.paste
            onClosed: {
                root.isMenuOpen = false;
                destroy();
            }
        }
    }

    function isLetterAt(start: int, x: real): bool {
        const left = editor.positionToRectangle(start);
        const right = editor.positionToRectangle(start + 1);
        return start >= 0 && start < editor.length && left.y === right.y && (x - left.x) * (x - right.x) <= 0;
    }

    // The word there, unless it is marked already. Beside a line the cursor goes to its end, and what is
    // marked stays so.
    function markWordAt(place: point) {
        const position = editor instanceof TextEdit ? editor.positionAt(place.x, place.y) : editor.positionAt(place.x);
        const end = editor.positionToRectangle(editor.length);
        const isBelow = position === editor.length && place.y > end.y + end.height;
        const isOnText = !isBelow && (isLetterAt(position - 1, place.x) || isLetterAt(position, place.x));
        const isMarked = position >= editor.selectionStart && position <= editor.selectionEnd;
        if (editor.selectedText !== "" && (isMarked || !isOnText))
            return;
        editor.cursorPosition = position;
        if (isOnText)
            editor.selectWord();
    }

    // Without its release, which would follow a link.
    function takeFinger() {
        editor.enabled = false;
        editor.enabled = true;
        editor.forceActiveFocus(Qt.MouseFocusReason);
        if (editor.readOnly)
            editor.selectAll();
        else
            markWordAt(finger.point.position);
        openMenu(Qt.point(finger.point.position.x, finger.point.position.y), false);
    }

    // The press may begin to scroll, the tap brings the cursor.
    TapHandler {
        enabled: AppTheme.isMobilePlatform && !root.editor.readOnly
        longPressThreshold: menuHold.interval / 1000
        onTapped: {
            root.editor.forceActiveFocus(Qt.MouseFocusReason);
            Qt.inputMethod.show();
        }
    }

    PointHandler {
        id: finger

        enabled: AppTheme.isMobilePlatform
    }

    // A finger that rests on the text opens the menu too.
    Timer {
        id: menuHold

        running: finger.active && Math.abs(finger.point.position.x - finger.point.pressPosition.x) + Math.abs(finger.point.scenePosition.y - finger.point.scenePressPosition.y) < 10
        interval: 600
        onTriggered: root.takeFinger()
    }

    // No TapHandler: on Wayland, Qt 6.4 takes the mouse for a finger, whose every tap that accepts.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        cursorShape: undefined // that of the text
        onClicked: mouse => root.openMenu(Qt.point(mouse.x, mouse.y), false)
    }
}
