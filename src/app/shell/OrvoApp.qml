import QtQuick
import QtQuick.Window

import Orvo.Authentication
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The program's window: the pages that the router opens, and the dialogs over them.
Window {
    id: root

    property AppWindowCubit cubit: AppWindowCubit {}

    visible: true
    width: 1280
    height: 720
    minimumWidth: 1000
    minimumHeight: 600
    title: cubit.title
    color: AppTheme.greyBackground
    Component.onCompleted: cubit.start(root)
    // A menu or dialog that closes gives the keyboard back.
    onActiveFocusItemChanged: {
        if (activeFocusItem === contentItem)
            pages.forceActiveFocus(Qt.TabFocusReason);
    }

    AppStartCubit {}

    DeepLinkListener {}

    Connections {
        target: AppNavigator

        function onGoRequested(location) {
            AppRouter.go(location);
        }

        function onPushRequested(name, attached) {
            AppRouter.push(name, {}, attached);
        }

        function onCloseRequested() {
            AppRouter.pop();
        }
    }

    FilePickerOverlay {
        anchors.fill: parent

        TapOutsideToUnfocus {
            id: pages

            PageTransition {
                anchors.fill: parent
                isShown: AppRouter.state.showsSignedInArea

                Loader {
                    anchors.fill: parent
                    focus: true
                    active: AppRouter.state.hasSignedInArea
                    source: "SignedInShell.qml"
                }
            }

            RoutedPages {
                anchors.fill: parent
                pages: AppRouter.rootPages
            }

            RoutedDialogs {
                anchors.fill: parent
            }
        }
    }

    // Shows the design's grid to those who check the layouts.
    Shortcut {
        sequence: "F12"
        enabled: root.cubit.isTest
        onActivated: grid.active = !grid.active
    }

    Loader {
        id: grid

        anchors.fill: parent
        active: false
        sourceComponent: LayoutGridOverlay {
            columnsShown: true
            rowsShown: true
            baselineShown: true
        }
    }

    Loader {
        id: tray

        active: false
        source: "TraySetup.qml"
    }

    // What the first picture doesn't need comes after it.
    Connections {
        target: root
        enabled: !tray.active

        function onFrameSwapped() {
            tray.active = true;
        }
    }
}
