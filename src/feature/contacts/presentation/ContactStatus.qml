pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A person's presence. A popover shows the profession and the status text while the pointer is over
// it.
UserStatusIcon {
    id: root

    property string profession

    readonly property string description: cubit.state.description

    size: 18

    Rectangle {
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: -4
        visible: root.description !== ""
        width: 10
        height: 10
        radius: 5
        color: AppTheme.white

        SvgIcon {
            anchors.fill: parent
            size: 10
            icon: parent.visible ? IconAssets.info : ""
            tint: AppTheme.blue
        }
    }

    HoverHandler {
        id: pointer
    }

    // Created only under the pointer, because lists have many of these icons.
    LazyView {
        anchors.fill: parent
        active: pointer.hovered && (root.profession !== "" || root.description !== "")
        view: KitPopover {
            offset: 4
            popover: root.details
            Component.onCompleted: show()

            Item {}
        }
    }

    readonly property Component details: Component {
        Column {
            spacing: 4

            AppText {
                width: Math.min(implicitWidth, 268)
                visible: text !== ""
                style: AppTextStyles.semiBold14
                text: root.profession
                wrapMode: Text.Wrap
                maximumLineCount: 4
                elide: Text.ElideRight
            }

            AppText {
                width: Math.min(implicitWidth, 268)
                visible: text !== ""
                style: AppTextStyles.regular14
                text: root.description
                wrapMode: Text.Wrap
                maximumLineCount: 12
                elide: Text.ElideRight
            }
        }
    }
}
