pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Profile
import Orvo.Shell
import Orvo.Ui

// The main menu on phones. The user can also drag it in from the side of the window.
T.Drawer {
    id: root

    required property UserMenuCubit user

    parent: T.Overlay.overlay
    width: Math.min(320, (parent?.width ?? 0) - 40)
    height: parent?.height ?? 0
    focus: true
    onAboutToShow: contentItem.parent.Accessible.ignored = true
    onInteractiveChanged: {
        if (!interactive)
            close();
    }

    T.Overlay.modal: Rectangle {
        color: AppTheme.scrim
    }

    background: Rectangle {
        color: AppTheme.white
    }

    enter: Transition {
        SmoothedAnimation {
            velocity: 5
        }
    }
    exit: Transition {
        SmoothedAnimation {
            velocity: 5
        }
    }

    contentItem: LazyView {
        active: root.visible
        view: NavigationDrawerMenu {
            user: root.user
            onCloseRequested: root.close()
        }
    }
}
