import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// The scroll bar of all scrollable views. It also sets how its view scrolls.
T.ScrollBar {
    id: root

    property scrollbarStyle style: AppTheme.isMobilePlatform ? AppTheme.smallScrollbar : AppTheme.scrollbar
    readonly property bool isActive: hovered || pressed

    implicitWidth: style.activeThickness
    implicitHeight: style.activeThickness
    policy: style.alwaysVisible ? T.ScrollBar.AlwaysOn : T.ScrollBar.AsNeeded
    visible: size < 1
    minimumSize: Math.min(0.5, 30 / (vertical ? height : width))
    opacity: style.alwaysVisible || active || !AppTheme.isMobilePlatform ? 1 : 0

    Behavior on opacity {
        NumberAnimation {
            duration: 300
        }
    }

    onParentChanged: {
        const view = parent as Flickable;
        if (!view)
            return;
        view.pixelAligned = true; // keeps lines and text sharp at every position
        // Limits how far a quickly turned wheel scrolls. Newer versions of Qt have a value of their
        // own for wheels, with which touchpads hardly scroll on X11.
        view.flickDeceleration = 10000;
        WheelScrolling.setDeceleration(view, view.flickDeceleration);
    }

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
