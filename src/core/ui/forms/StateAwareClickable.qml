import QtQuick

import Orvo.Ui

// A row of an option list. `highlighted` marks the option that Enter selects.
KitTapArea {
    id: root

    property bool highlighted: false

    implicitHeight: 68
    leftPadding: 20
    rightPadding: 20
    focusPolicy: Qt.NoFocus
    Accessible.role: Accessible.ListItem
    Accessible.selected: highlighted

    background: Rectangle {
        radius: 12 // like the box around the list
        readonly property bool isFocused: root.activeFocus || root.highlighted

        color: {
            if (root.isTouched)
                return isFocused ? FormColors.focusedHoveredOption : AppTheme.lightBackground;
            return isFocused ? FormColors.focusedOption : AppTheme.white;
        }

        Behavior on color {
            ColorAnimation {
                duration: 250
            }
        }
    }
}
