pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A field with a list of options under it. Up and down go through the options, Enter takes the
// highlighted one.
LabeledTextField {
    id: root

    // The options that fit the text, as the owner finds them.
    property var options: []
    // Gives an option's text.
    property var optionText: option => option
    // Whether the next field gets the keyboard after a choice.
    property bool movesOn: true

    property int highlightedIndex: -1
    property bool isOpen: false

    signal optionSelected(var option)

    function highlight(step: int) {
        if (options.length === 0)
            return;
        highlightedIndex = (Math.max(highlightedIndex + step, -1) + options.length) % options.length;
        isOpen = true;
    }

    function choose(option: var) {
        const text = optionText(option);
        editor.replaceText(text, text.length);
        optionSelected(option);
        highlightedIndex = -1;
        isOpen = false;
        editor.forceActiveFocus();
        if (movesOn)
            Qt.callLater(() => editor.nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason));
    }

    onIsFocusedChanged: isOpen = isFocused
    onEdited: isOpen = true
    onOptionsChanged: highlightedIndex = Math.min(highlightedIndex, options.length - 1)
    onSubmitted: {
        if (highlightedIndex >= 0)
            choose(options[highlightedIndex]);
    }
    Keys.onDownPressed: highlight(1)
    Keys.onUpPressed: highlight(-1)
    Keys.onEscapePressed: event => {
        event.accepted = isOpen;
        isOpen = false;
    }

    KitPopup {
        parent: root.box
        y: parent.height + 4
        width: parent.width
        height: Math.min(root.options.length, 5) * 68 + topPadding + bottomPadding
        topPadding: 12
        bottomPadding: 12
        visible: root.isOpen && root.options.length > 0
        closePolicy: T.Popup.NoAutoClose

        background: ElevatedBox {}

        contentItem: ListView {
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: root.isOpen ? root.options : []
            currentIndex: root.highlightedIndex
            highlightMoveDuration: 0
            Accessible.role: Accessible.List
            Accessible.name: root.label

            delegate: StateAwareClickable {
                id: row

                required property int index
                required property var modelData

                width: ListView.view.width
                text: root.optionText(modelData)
                highlighted: index === root.highlightedIndex
                action: () => root.choose(modelData)

                contentItem: Item {
                    MarqueeText {
                        anchors.verticalCenter: parent.verticalCenter
                        width: parent.width
                        text: row.text
                        style: AppTextStyles.regular16
                        running: row.hovered
                    }
                }
            }
        }
    }
}
