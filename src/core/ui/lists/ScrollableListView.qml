pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A short list of rows with dividers. The dividers next to a hovered or pressed row are hidden.
ScrollArea {
    id: root

    default property alias rows: column.data

    content: Column {
        id: column

        // The visible rows, without helper items such as a Repeater.
        readonly property var shownRows: Array.from(children).filter(row => row.visible && row.height > 0)
        readonly property int hoveredIndex: hover.hovered || press.active ? shownRows.findIndex(row => {
            const y = (press.active ? press : hover).point.position.y;
            return y >= row.y && y < row.y + row.height;
        }) : -1

        spacing: 1

        HoverHandler {
            id: hover
        }

        // Finds the pressed row on touch screens, where nothing is hovered.
        PointHandler {
            id: press
        }
    }

    Repeater {
        parent: root.contentItem
        model: Math.max(0, column.shownRows.length - 1)

        FadingDivider {
            required property int index

            parent: root.contentItem
            y: column.y + column.shownRows[index].y + column.shownRows[index].height
            width: root.width
            color: AppTheme.greyBackground
            duration: 200
            shown: column.hoveredIndex !== index && column.hoveredIndex !== index + 1
        }
    }
}
