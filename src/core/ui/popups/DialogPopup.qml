pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Shows a dialog in the centre of its parent, or a sheet at the bottom. The parent fills the
// window or, on phones, the part above the on-screen keyboard.
KitPopup {
    id: root

    // False for a dialog that opens by itself, such as an incoming call. It gets the focus only
    // when it is pressed or the Tab key is used, so that the user can continue typing.
    property bool isRequested: true
    property bool isSheet: false
    property var escapeAction: () => {
        if (closePolicy & T.Popup.CloseOnEscape)
            close();
    }

    readonly property insets margin: AppTheme.dialogFrame.insetPadding
    readonly property size availableSize: Qt.size(parent?.width ?? 0, parent?.height ?? 0)
    // On desktops, content that is as wide as the window fills it without margins.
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
    height: implicitHeight // without this, a growing sheet is cut off at the bottom
    modal: true
    focus: isRequested

    T.Overlay.modal: Rectangle {
        color: root.fillsWindow ? "transparent" : AppTheme.scrim // the content dims the window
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
