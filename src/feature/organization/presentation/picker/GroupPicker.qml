import QtQuick

import Orvo.Organization
import Orvo.Ui

// A tree in which the user selects groups of the company.
SelectionTree {
    id: root

    required property string title
    property int mode: SelectionTreeModel.CheckboxesWithRoot
    property var lockedIds: []
    property var selectedIds: []
    property bool areAllLocked: false

    signal chosen(ids: var)

    function show() {
        (tree as GroupPickerTree).show(lockedIds, selectedIds, areAllLocked);
    }

    tree: GroupPickerTree {
        title: root.title
        mode: root.mode
        onChosen: ids => root.chosen(ids)
    }
    Component.onCompleted: show()

    PageLoader {
        anchors.centerIn: parent
        visible: !root.tree.isLoaded
    }
}
