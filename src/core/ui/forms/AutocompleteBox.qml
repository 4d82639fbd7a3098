import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// The options below a text field. The focus stays in the field, which calls this popup's functions
// when keys are pressed.
KitPopup {
    id: root

    property var options: []
    property alias textOf: list.textOf
    property alias picture: list.picture
    property alias maxVisibleRows: list.maxVisibleRows
    property string name // for screen readers

    property int highlightedIndex: -1
    property bool isOpen: false
    readonly property string highlightedText: highlightedIndex >= 0 && highlightedIndex < options.length ? textOf(options[highlightedIndex]) : ""

    readonly property real gap: 4 // between the field and its options

    signal chosen(int index)

    // Moves the highlight by `step`. After the last option it continues with the first, and vice
    // versa.
    function highlight(step: int) {
        isOpen = true;
        if (options.length > 0)
            highlightedIndex = (Math.max(highlightedIndex + step, -1) + options.length) % options.length;
    }

    function choose(index: int) {
        isOpen = false;
        chosen(index);
    }

    onIsOpenChanged: highlightedIndex = -1
    onOptionsChanged: highlightedIndex = Math.min(highlightedIndex, options.length - 1)
    onIsParentInViewChanged: {
        if (!isParentInView)
            isOpen = false;
    }

    width: parent?.width ?? 0
    height: implicitContentHeight
    visible: isOpen && options.length > 0
    closePolicy: T.Popup.NoAutoClose

    // Above the field if there is no space below it.
    y: {
        const below = (parent?.height ?? 0) + gap;
        const bottom = visible ? parent.mapToItem(null, 0, below + height).y : 0;
        return bottom > (parent?.Window.height ?? 0) ? -height - gap : below;
    }

    contentItem: SuggestionListView {
        id: list

        options: root.options
        highlightedIndex: root.highlightedIndex
        onChosen: index => root.choose(index)
        Accessible.name: root.name
    }
}
