import QtQuick

import Orvo.Ui

// A checkbox that shows `value`. A click only passes the new value to the action. Without an action
// it is disabled.
KitTapArea {
    id: root

    // True, false, or undefined for a mixed value.
    property var value: false
    property bool isError: false
    // Whether a click on a checked box makes it mixed.
    property bool tristate: false

    readonly property bool isMixed: value === undefined
    readonly property bool isSelected: isMixed || value

    function nextValue(): var {
        if (isMixed)
            return false;
        return value && tristate ? undefined : !value;
    }

    function click() {
        if (enabled)
            action(nextValue());
    }

    implicitWidth: 24
    implicitHeight: 24
    hitMargin: 8
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: !isMixed && value
    Accessible.checkStateMixed: isMixed
    Accessible.onToggleAction: click()

    contentItem: Item {
        Rectangle {
            readonly property color markColor: root.isError || !root.enabled ? AppTheme.white : FormColors.checkMark

            anchors.centerIn: parent
            width: 18
            height: 18
            radius: 2
            color: {
                if (root.isError)
                    return AppTheme.red;
                if (!root.isSelected)
                    return "transparent";
                return root.enabled ? AppTheme.brandYellow : FormColors.disabledCheckbox;
            }
            border.width: root.isError ? 2 : 1
            border.color: {
                if (root.isError || root.isSelected)
                    return color;
                return root.enabled ? AppTheme.textDark : FormColors.disabledCheckbox;
            }

            SvgIcon {
                anchors.centerIn: parent
                visible: root.isSelected && !root.isMixed
                size: 14
                icon: IconAssets.tick_small
                tint: parent.markColor
            }

            Rectangle {
                anchors.centerIn: parent
                visible: root.isMixed
                width: 10
                height: 2
                color: parent.markColor
            }
        }
    }
}
