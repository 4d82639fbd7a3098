pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A tree of items to select. The user can drag the whole view in all directions. It is a single tab
// stop: Up and Down move between the rows, Left and Right collapse and expand them, Space selects.
FocusScope {
    id: root

    required property SelectionTreeModel tree
    property int current: -1

    function focusOn(row: selectionTreeItem) {
        current = row.index;
        area.scrollIntoView(row.place);
        for (let i = 0; i < rows.count; ++i) {
            const shown = rows.itemAt(i) as SelectionTreeRow;
            if (shown.isUsed && shown.item.index === row.index)
                return shown.forceActiveFocus(Qt.TabFocusReason);
        }
    }

    function move(step: int) {
        const row = tree.rowAfter(current, step);
        if (row !== undefined)
            focusOn(row);
    }

    function fold(isExpanded: bool) {
        const row = tree.rowAfter(current, 0);
        if (row?.hasChildren && row.isExpanded !== isExpanded)
            tree.toggleExpanded(current);
    }

    component Panel: Rectangle {
        required property rect place

        x: place.x
        y: place.y
        width: place.width
        height: place.height
        radius: 12
        color: AppTheme.hoverItems.secondaryPanelColor
    }

    activeFocusOnTab: true
    implicitHeight: tree.size.height
    onWidthChanged: tree.setWidth(width)

    Accessible.role: Accessible.Tree
    Accessible.name: tree.title

    Keys.priority: Keys.BeforeItem
    Keys.onUpPressed: move(-1)
    Keys.onDownPressed: move(1)
    Keys.onLeftPressed: fold(false)
    Keys.onRightPressed: fold(true)
    Keys.onSpacePressed: event => {
        event.accepted = !title.activeFocus;
        if (event.accepted && Window.activeFocusItem === root)
            move(0); // back to the current row, which was scrolled out of view
        else if (event.accepted && current >= 0)
            tree.toggle(current);
    }

    FocusMoves {
        area: root
        isScrollable: true
        onMovedTo: item => {
            if (item === root && (reason === Qt.TabFocusReason || reason === Qt.BacktabFocusReason))
                root.move(root.current < 0 ? 1 : 0);
        }
    }

    HoverHandler {
        id: pointer

        cursorShape: area.dragging ? Qt.ClosedHandCursor : Qt.OpenHandCursor
    }

    Rectangle {
        id: background

        anchors.fill: parent
        radius: 12
        color: AppTheme.hoverItems.panelColor
    }

    FocusFrame {
        anchors.fill: parent
        z: 1
        visible: root.activeFocus
        radius: background.radius
        distance: 0
    }

    PannableArea {
        id: area

        readonly property rect shownArea: Qt.rect(contentX, contentY - 50, width, height + 100)

        anchors.fill: parent
        contentWidth: root.tree.size.width
        contentHeight: root.tree.size.height
        onShownAreaChanged: root.tree.setVisibleArea(shownArea)

        Row {
            x: 32
            y: 32
            spacing: 16

            SelectionCheckbox {
                id: title

                visible: root.tree.mode === SelectionTreeModel.CheckboxesWithRoot
                text: root.tree.title
                value: root.tree.root.tick
                action: root.tree.root.isLocked ? null : () => root.tree.toggle(0)
            }

            AppText {
                anchors.verticalCenter: parent.verticalCenter
                style: AppTheme.hoverItems.headerStyle
                text: root.tree.title
                Accessible.ignored: true
            }
        }

        Panel {
            place: root.tree.firstColumn
        }

        Panel {
            place: root.tree.secondColumn
        }

        Repeater {
            id: rows

            model: root.tree.rows

            SelectionTreeRow {
                tree: root.tree
            }
        }
    }

    SvgIcon {
        anchors.top: parent.top
        anchors.right: parent.right
        anchors.margins: 32
        icon: IconAssets.click_and_drop
        opacity: pointer.hovered ? 0 : 1

        Behavior on opacity {
            NumberAnimation {
                duration: 300
            }
        }
    }
}
