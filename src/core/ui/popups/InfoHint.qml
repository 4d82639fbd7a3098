pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// An icon that explains something in a bubble beside it.
KitPopover {
    id: root

    property string text

    offset: 16

    popover: AppText {
        style: AppTextStyles.regular12
        text: root.text
        width: Math.min(implicitWidth, 268)
        wrapMode: Text.Wrap
    }

    content: KitControl {
        id: icon

        implicitWidth: 16
        implicitHeight: 16
        focusPolicy: Qt.TabFocus

        Accessible.role: Accessible.Graphic
        Accessible.name: root.text
        Accessible.focusable: true

        contentItem: SvgIcon {
            icon: IconAssets.info
            size: 16
        }
        background: FocusFrame {
            visible: icon.visualFocus
        }

        HoverHandler {
            cursorShape: Qt.WhatsThisCursor
        }
    }
}
