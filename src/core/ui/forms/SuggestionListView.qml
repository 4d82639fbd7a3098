pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The list of options below a text field. The focus stays in the field, whose owner sets
// `highlightedIndex`.
ElevatedBox {
    id: root

    property var options: []
    property var textOf: option => option
    // Shown after the text. Its `modelData` is the option.
    property Component picture: null
    property int maxVisibleRows: 4
    property int highlightedIndex: -1

    signal chosen(int index)

    function showHighlighted() {
        if (highlightedIndex >= 0)
            list.positionViewAtIndex(Math.min(highlightedIndex, list.count - 1), ListView.Beginning);
    }

    implicitHeight: Math.min(options.length, maxVisibleRows) * 68
    onHighlightedIndexChanged: Qt.callLater(showHighlighted)
    Component.onCompleted: Qt.callLater(showHighlighted)

    ListView {
        id: list

        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: root.options
        Accessible.role: Accessible.List

        AppScrollBar.vertical: AppScrollBar {
            style: AppTheme.smallScrollbar
        }

        delegate: StateAwareClickable {
            id: row

            required property int index
            required property var modelData

            width: ListView.view.width
            text: root.textOf(modelData)
            highlighted: index === root.highlightedIndex
            action: () => root.chosen(index)

            contentItem: RowLayout {
                spacing: 16

                MarqueeText {
                    text: row.text
                    style: AppTextStyles.regular16
                    running: row.hovered
                    Layout.fillWidth: true
                }

                Repeater {
                    model: root.picture ? [row.modelData] : []
                    delegate: root.picture
                }
            }
        }
    }
}
