pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The list under a field, from which one text is taken. The keyboard stays in the field, whose
// owner says which row is highlighted.
ElevatedBox {
    id: root

    property var texts: []
    property int maxVisibleRows: 4
    property int highlightedIndex: -1

    signal chosen(int index)

    function showHighlighted() {
        if (highlightedIndex >= 0)
            list.positionViewAtIndex(Math.min(highlightedIndex, list.count - 1), ListView.Beginning);
    }

    implicitHeight: Math.min(texts.length, maxVisibleRows) * 68
    onHighlightedIndexChanged: Qt.callLater(showHighlighted)
    Component.onCompleted: Qt.callLater(showHighlighted)

    ListView {
        id: list

        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: root.texts
        Accessible.role: Accessible.List

        AppScrollBar.vertical: AppScrollBar {
            style: AppTheme.smallScrollbar
        }

        delegate: StateAwareClickable {
            id: row

            required property int index
            required property string modelData

            width: ListView.view.width
            text: modelData
            highlighted: index === root.highlightedIndex
            action: () => root.chosen(index)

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
