pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Holds a dialog in the middle of its parent, which is as large as the window or what is left of
// it, over everything else there. A sheet stands at the bottom.
KitPopup {
    id: root

    // One that nobody asked for leaves the keyboard to who is writing, until a press on it or Tab.
    property bool isAsked: true
    property bool isSheet: false
    property var escapeAction: () => {
        if (closePolicy & T.Popup.CloseOnEscape)
            close();
    }

    readonly property insets margin: AppTheme.dialogFrame.insetPadding
    readonly property size availableSize: Qt.size(parent?.width ?? 0, parent?.height ?? 0)
    // On a desktop only what wants all of the window is that wide.
    readonly property bool fillsWindow: !AppTheme.isMobilePlatform && contentWidth >= availableSize.width
    readonly property size maxSize: {
        if (fillsWindow)
            return availableSize;
        if (isSheet)
            return Qt.size(Math.min(640, availableSize.width), availableSize.height - 24);
        return Qt.size(availableSize.width - margin.left - margin.right, availableSize.height - margin.top - margin.bottom);
    }

    anchors.centerIn: isSheet ? undefined : parent
    x: (availableSize.width - width) / 2
    y: availableSize.height - height
    implicitWidth: isSheet ? maxSize.width : Math.min(contentWidth, maxSize.width)
    implicitHeight: Math.min(contentHeight, maxSize.height)
    height: implicitHeight // or a sheet that grows would be cut off at the bottom
    modal: true
    focus: isAsked

    T.Overlay.modal: Rectangle {
        color: root.fillsWindow ? "transparent" : AppTheme.scrim // it darkens the window itself
    }

    background: DialogBackground {
        onEscapePressed: root.escapeAction()
    }

    enter: Transition {
        NumberAnimation {
            property: "opacity"
            from: 0
            to: 1
            duration: 150
        }
    }
}
