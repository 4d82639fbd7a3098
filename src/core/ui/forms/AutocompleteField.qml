import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A field with a list of options under it. Up and down go through the options, Enter takes the
// highlighted one. The owner puts its text into the field. Where nothing can be typed, a letter
// goes to the next option that begins with it.
LabeledTextField {
    id: root

    // The texts of the options. While the user types, the owner finds those that fit.
    property var options: []
    // Nothing can be typed. "Choose", above the options, takes the choice back.
    property bool isChoice: false

    property int highlightedIndex: -1
    property bool isOpen: false
    // What the list shows: made when it opens, for there can be many.
    readonly property var rows: {
        if (!isOpen)
            return [];
        return isChoice ? [qsTr("Choose"), ...options] : options;
    }

    signal optionSelected(int index) // -1: none any more

    function highlight(step: int) {
        isOpen = true;
        if (rows.length > 0)
            highlightedIndex = (Math.max(highlightedIndex + step, -1) + rows.length) % rows.length;
    }

    function highlightNext(letter: string) {
        isOpen = true;
        const fits = rows.map(text => text.toLowerCase().startsWith(letter.toLowerCase()));
        const next = fits.indexOf(true, highlightedIndex + 1);
        highlightedIndex = next >= 0 ? next : fits.indexOf(true);
    }

    function choose(row: int) {
        isOpen = false;
        optionSelected(isChoice ? row - 1 : row);
        editor.forceActiveFocus();
        if (!isChoice)
            Qt.callLater(() => editor.nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason));
    }

    readOnly: isChoice
    accessibleRole: isChoice ? Accessible.ComboBox : Accessible.EditableText
    announcement: highlightedIndex >= 0 ? rows[highlightedIndex] ?? "" : ""
    suffixIcon: isChoice ? IconAssets.chevron_down : ""
    suffixName: qsTr("Choose")

    onIsFocusedChanged: isOpen = isFocused && !isChoice
    onIsOpenChanged: highlightedIndex = -1
    onEdited: isOpen = true
    onRowsChanged: highlightedIndex = Math.min(highlightedIndex, rows.length - 1)
    onSubmitted: {
        if (highlightedIndex >= 0)
            choose(highlightedIndex);
        else if (isChoice)
            isOpen = !isOpen;
    }
    Keys.onPressed: event => {
        event.accepted = isChoice && event.text.trim() !== "" && event.text >= " ";
        if (event.accepted)
            highlightNext(event.text);
    }
    Keys.onDownPressed: highlight(1)
    Keys.onUpPressed: highlight(-1)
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

    KitPopup {
        id: popup

        readonly property real gap: 4

        parent: root.box
        width: parent.width
        height: implicitContentHeight
        visible: root.isOpen && root.rows.length > 0
        closePolicy: T.Popup.NoAutoClose
        onIsParentInSightChanged: {
            if (!isParentInSight)
                root.isOpen = false;
        }

        // Above the field where there is no room below it.
        y: {
            const below = parent.height + gap;
            const bottom = visible ? parent.mapToItem(null, 0, below + height).y : 0;
            return bottom > root.Window.height ? -height - gap : below;
        }

        contentItem: SuggestionListView {
            texts: root.rows
            highlightedIndex: root.highlightedIndex
            onChosen: index => root.choose(index)
            Accessible.name: root.label
        }
    }
}
