import QtQuick

// Creates its view only while it is active. A Loader does the same, but in Qt 6.4 it can't load
// components from files with `pragma ComponentBehavior: Bound`.
Item {
    id: root

    property bool active: true
    property Component view: null
    property Item item: null

    implicitWidth: item ? item.implicitWidth : 0
    implicitHeight: item ? item.implicitHeight : 0
    onWidthChanged: if (item) item.width = width
    onHeightChanged: if (item) item.height = height

    Repeater {
        model: root.active && root.view ? 1 : 0
        delegate: root.view
        onItemAdded: (index, item) => {
            root.item = item;
            item.width = root.width;
            item.height = root.height;
        }
        onItemRemoved: root.item = null
    }
}
