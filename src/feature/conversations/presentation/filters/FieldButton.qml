import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A button that looks like a field and opens a picker for its value.
KitTapArea {
    id: root

    required property string hint
    property string icon // empty: no icon

    implicitHeight: 48
    leftPadding: 16
    rightPadding: 16

    background: Rectangle {
        radius: AppTheme.textField.decoration.cornerRadius
        color: AppTheme.greyBackground

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }

    contentItem: RowLayout {
        spacing: 8

        AppText {
            text: root.text || root.hint
            style: AppTheme.dateField.style
            color: root.text ? AppTheme.textDark : AppTheme.darkGrey
            elide: Text.ElideRight
            Accessible.ignored: true
            Layout.fillWidth: true
        }

        SvgIcon {
            visible: root.icon !== ""
            icon: root.icon
        }
    }
}
