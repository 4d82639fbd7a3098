import QtQuick

import Orvo.Ui

// A text field with a list of options below it. Up and Down highlight an option, and Enter selects
// it. The owner then sets the field's text. If `isChoice` is set, a typed letter highlights the
// next option that begins with it.
LabeledTextField {
    id: root

    // The texts of the options. While the user types, the owner updates them.
    property var options: []
    // Whether the user can only select an option, not type. The row "Choose" above the options
    // clears the selection.
    property bool isChoice: false

    property alias isOpen: list.isOpen
    property alias highlightedIndex: list.highlightedIndex
    // The rows of the list. Empty while the list is closed, because there can be many.
    readonly property var rows: {
        if (!isOpen)
            return [];
        return isChoice ? [qsTr("Choose"), ...options] : options;
    }

    signal optionSelected(int index) // -1 if the selection was cleared

    function highlightNext(letter: string) {
        isOpen = true;
        const fits = rows.map(text => text.toLowerCase().startsWith(letter.toLowerCase()));
        const next = fits.indexOf(true, highlightedIndex + 1);
        highlightedIndex = next >= 0 ? next : fits.indexOf(true);
    }

    readOnly: isChoice
    accessibleRole: isChoice ? Accessible.ComboBox : Accessible.EditableText
    announcement: list.highlightedText
    suffixIcon: isChoice ? IconAssets.chevron_down : ""
    suffixName: qsTr("Choose")

    onIsFocusedChanged: isOpen = isFocused && !isChoice
    onEdited: isOpen = true
    onSubmitted: {
        if (highlightedIndex >= 0)
            list.choose(highlightedIndex);
        else if (isChoice)
            isOpen = !isOpen;
    }
    Keys.onPressed: event => {
        event.accepted = isChoice && event.text.trim() !== "" && event.text >= " ";
        if (event.accepted)
            highlightNext(event.text);
    }
    Keys.onDownPressed: list.highlight(1)
    Keys.onUpPressed: list.highlight(-1)
    Keys.onSpacePressed: event => {
        event.accepted = isChoice;
        if (isChoice)
            submitted(text);
    }
    Keys.onEscapePressed: event => {
        event.accepted = isOpen;
        isOpen = false;
    }

    MouseArea {
        parent: root.box
        anchors.fill: parent
        visible: root.isChoice
        cursorShape: Qt.PointingHandCursor
        onPressed: {
            root.editor.forceActiveFocus(Qt.MouseFocusReason);
            root.isOpen = !root.isOpen;
        }
    }

    AutocompleteBox {
        id: list

        parent: root.box
        options: root.rows
        name: root.label
        onChosen: row => {
            root.optionSelected(root.isChoice ? row - 1 : row);
            root.editor.forceActiveFocus();
            if (!root.isChoice)
                Qt.callLater(() => root.editor.nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason));
        }
    }
}
