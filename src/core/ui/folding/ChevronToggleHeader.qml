import QtQuick

// An arrow button that expands and collapses a section.
KitTapArea {
    id: root

    property bool expanded: false
    property int duration: 150
    property string icon: IconAssets.chevron_down
    property color tint: "transparent"

    isToggle: true
    text: expanded ? qsTr("Collapse") : qsTr("Expand")

    contentItem: ExpandChevron {
        icon: root.icon
        tint: root.tint
        expanded: root.expanded
        duration: root.duration
    }
}
