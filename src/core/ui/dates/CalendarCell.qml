import QtQuick

import Orvo.Ui

// A day or year that can be selected. The arrow keys move the focus between cells.
KitTapArea {
    id: root

    required property textStyle style
    property bool isSelected: false
    property bool isCurrent: false // today, or this year
    property bool focusShown: false

    focusPolicy: Qt.NoFocus
    Accessible.role: Accessible.ListItem
    Accessible.selected: isSelected

    background: Rectangle {
        radius: height / 2
        color: {
            if (root.isSelected)
                return AppTheme.brandYellow;
            return root.isTouched ? AppTheme.greyBackground : "transparent";
        }
        border.width: root.isCurrent ? 1 : 0
        border.color: AppTheme.brandYellow

        FocusFrame {
            anchors.fill: parent
            visible: root.focusShown && root.activeFocus
            radius: parent.radius
            distance: 0
        }
    }

    contentItem: Item {
        AppText {
            anchors.centerIn: parent
            text: root.text
            style: root.style
            color: root.enabled ? AppTheme.textDark : FormColors.disabledDate
            Accessible.ignored: true
        }
    }
}
