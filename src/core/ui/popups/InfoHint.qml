pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// An icon that explains a control in a bubble. The bubble opens on hover, for three seconds after a
// tap, and when the Tab key moves the focus to the control. The icon itself is no tab stop.
KitPopover {
    id: root

    property string text
    property Item control: null // a field or a KitTapArea
    readonly property bool isField: control !== null && !(control instanceof KitControl)
    readonly property bool isFocusedByTab: {
        if (isField)
            return control.activeFocus && [Qt.TabFocusReason, Qt.BacktabFocusReason].includes(focusMoves.reason);
        return control?.visualFocus ?? false;
    }

    offset: 16
    isRequested: visible && (isFocusedByTab || tapped.running)

    popover: Column {
        AppText {
            style: AppTextStyles.regular12
            text: root.text
            width: Math.min(implicitWidth, 268)
            wrapMode: Text.Wrap
        }
    }

    content: Item {
        implicitWidth: 16
        implicitHeight: 16

        Accessible.role: Accessible.Graphic
        Accessible.name: root.text
        Accessible.ignored: root.control !== null // the control's description contains the text

        SvgIcon {
            icon: IconAssets.info
            size: 16
        }

        HoverHandler {
            cursorShape: Qt.WhatsThisCursor
        }

        TapHandler {
            margin: 8
            onTapped: tapped.restart()
        }

        Timer {
            id: tapped

            interval: 3000
        }

        FocusMoves {
            id: focusMoves

            area: root.isField ? root.control : null
        }

        Binding {
            target: root.control
            when: root.control !== null
            property: "explanation"
            value: root.text
        }
    }
}
