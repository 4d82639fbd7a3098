import QtQuick

// Opens and closes the section below it.
KitTapArea {
    id: root

    property bool expanded: false

    text: expanded ? qsTr("Collapse") : qsTr("Expand")

    contentItem: ExpandChevron {
        icon: IconAssets.chevron_arrow_down_small
        expanded: root.expanded
    }
}
