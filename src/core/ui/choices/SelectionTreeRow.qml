pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A row of the tree: its checkbox or radio button, its text and the arrow that expands it.
Item {
    id: root

    required property selectionTreeItem item
    required property bool isUsed
    required property SelectionTreeModel tree

    readonly property bool isRadio: tree.mode === SelectionTreeModel.RadioButtons
    readonly property var toggle: item.isLocked || (isRadio && item.hasChildren) ? null : () => tree.toggle(item.index)

    x: item.place.x
    y: item.place.y
    width: item.place.width
    height: item.place.height
    visible: isUsed
    onIsUsedChanged: {
        if (!isUsed && activeFocus) // the item will be reused for another row
            focus = false;
    }

    // The row gets the focus instead of its checkbox, so that screen readers also read locked rows.
    Accessible.role: Accessible.TreeItem
    Accessible.name: item.label
    Accessible.focusable: true
    Accessible.checkable: toggle !== null
    Accessible.checked: item.tick ?? false
    Accessible.checkStateMixed: item.tick === undefined
    Accessible.description: item.hasChildren ? (item.isExpanded ? qsTr("Expanded") : qsTr("Collapsed")) : ""
    Accessible.onToggleAction: {
        if (toggle)
            toggle();
    }

    FocusFrame {
        width: 24
        height: 24
        visible: root.activeFocus
    }

    MouseArea {
        width: label.x + label.width
        height: parent.height
        enabled: root.toggle !== null
        cursorShape: Qt.PointingHandCursor
        onClicked: root.toggle()
    }

    SelectionCheckbox {
        visible: !root.isRadio
        value: root.item.tick
        focusPolicy: Qt.NoFocus
        action: root.toggle
        Accessible.ignored: true
    }

    AppRadio {
        visible: root.isRadio
        value: true
        groupValue: root.item.tick
        focusPolicy: Qt.NoFocus
        action: root.toggle
        Accessible.ignored: true
    }

    AppText {
        id: label

        x: 40
        anchors.verticalCenter: parent.verticalCenter
        style: root.item.isLocked ? AppTheme.hoverItems.disabledItemStyle : AppTheme.hoverItems.itemStyle
        text: root.item.label
        Accessible.ignored: true
    }

    ChevronToggleHeader {
        anchors.right: parent.right
        visible: root.item.hasChildren
        expanded: root.item.isExpanded
        duration: 200
        focusPolicy: Qt.NoFocus
        action: () => root.tree.toggleExpanded(root.item.index)
        Accessible.ignored: true
    }
}
