import QtQuick

KitTapArea {
    id: root

    property bool expanded: false
    property int duration: 150
    property color tint: "transparent"

    text: expanded ? qsTr("Collapse") : qsTr("Expand")

    contentItem: ExpandChevron {
        icon: IconAssets.chevron_down
        tint: root.tint
        expanded: root.expanded
        duration: root.duration
    }
}
