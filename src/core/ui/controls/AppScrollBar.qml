import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

T.ScrollBar {
    id: root

    property scrollbarStyle style: AppTheme.scrollbar
    readonly property bool isActive: hovered || pressed

    implicitWidth: style.activeThickness
    implicitHeight: style.activeThickness
    policy: style.alwaysVisible ? T.ScrollBar.AlwaysOn : T.ScrollBar.AsNeeded
    visible: size < 1
    minimumSize: 0.05

    // Screen readers move through the content itself.
    Accessible.ignored: true

    contentItem: Item {
        Rectangle {
            readonly property real thickness: root.isActive ? root.style.activeThickness : root.style.thickness

            anchors.right: parent.right
            anchors.bottom: parent.bottom
            width: root.vertical ? thickness : parent.width
            height: root.vertical ? parent.height : thickness
            radius: thickness / 2
            color: root.isActive ? root.style.activeColor : root.style.color
        }
    }
}
