pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Adds a context menu to Qt's editors, and makes Backspace remove a flag or family emoji as a
// whole. Must be a child of a TextInput or TextEdit, which forwards its keys.
Item {
    id: root

    readonly property Item editor: parent
    // Also true while the menu is open, so that the field looks the same as with the focus.
    readonly property bool isInUse: editor.activeFocus || isMenuOpen
    property bool isMenuOpen: false
    // Replaces the editor's own paste function, for editors that also accept files.
    property var paste: null

    function openMenu(place: point, byKeyboard: bool) {
        editor.forceActiveFocus(Qt.MouseFocusReason);
        isMenuOpen = true;
        menu.createObject(root).openAt(editor, place, byKeyboard);
    }

    function removeEmojiBefore(end: int): bool {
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
            event.accepted = removeEmojiBefore(editor.cursorPosition);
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

    function isCharacterAt(start: int, x: real): bool {
        const left = editor.positionToRectangle(start);
        const right = editor.positionToRectangle(start + 1);
        return start >= 0 && start < editor.length && left.y === right.y && (x - left.x) * (x - right.x) <= 0;
    }

    // Selects the word at `place`. A selection stays if it contains `place`, or if there is no text
    // at `place`.
    function selectWordAt(place: point) {
        const position = editor instanceof TextEdit ? editor.positionAt(place.x, place.y) : editor.positionAt(place.x);
        const end = editor.positionToRectangle(editor.length);
        const isBelow = position === editor.length && place.y > end.y + end.height;
        const isOnText = !isBelow && (isCharacterAt(position - 1, place.x) || isCharacterAt(position, place.x));
        const isSelected = position >= editor.selectionStart && position <= editor.selectionEnd;
        if (editor.selectedText !== "" && (isSelected || !isOnText))
            return;
        editor.cursorPosition = position;
        if (isOnText)
            editor.selectWord();
    }

    // Disabling the editor for a moment cancels the touch. Otherwise lifting the finger could open
    // a link.
    function openMenuAtFinger() {
        editor.enabled = false;
        editor.enabled = true;
        editor.forceActiveFocus(Qt.MouseFocusReason);
        if (editor.readOnly)
            editor.selectAll();
        else
            selectWordAt(finger.point.position);
        openMenu(Qt.point(finger.point.position.x, finger.point.position.y), false);
    }

    // Sets the focus after a tap, not on the press, because the press may begin a scroll.
    TapHandler {
        enabled: AppTheme.isMobilePlatform && !root.editor.readOnly
        longPressThreshold: menuHold.interval / 1000
        onTapped: {
            if (root.isMenuOpen)
                return; // on a busy phone, a press can be long enough for the menu and still be a tap
            root.editor.forceActiveFocus(Qt.MouseFocusReason);
            Qt.inputMethod.show();
        }
    }

    PointHandler {
        id: finger

        enabled: AppTheme.isMobilePlatform
    }

    // A long press opens the menu, too.
    Timer {
        id: menuHold

        running: finger.active && Math.abs(finger.point.position.x - finger.point.pressPosition.x) + Math.abs(finger.point.scenePosition.y - finger.point.scenePressPosition.y) < 10
        interval: 600
        onTriggered: root.openMenuAtFinger()
    }

    // Not a TapHandler: on Wayland, Qt 6.4 treats the mouse as a finger, and a TapHandler accepts
    // every tap of a finger.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        cursorShape: undefined // keeps the editor's cursor shape
        onClicked: mouse => root.openMenu(Qt.point(mouse.x, mouse.y), false)
    }
}
