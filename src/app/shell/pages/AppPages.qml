import QtQuick
import QtQuick.Templates as T

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The contents of the window: the pages that the router opens, and the dialogs over them.
Item {
    id: root

    required property bool isTest

    // The height of the window's part that the on-screen keyboard covers. Qt's rectangle is in
    // screen coordinates, and stays set after the keyboard is closed.
    readonly property real keyboardHeight: {
        const keyboard = Qt.inputMethod.keyboardRectangle;
        const bottom = (Window.window?.y ?? 0) + height;
        return Qt.inputMethod.visible && keyboard.height > 0 ? Math.max(0, bottom - keyboard.y) : 0;
    }

    // Returns the focus to the pages after a menu or dialog has closed.
    Window.onActiveFocusItemChanged: {
        if (Window.activeFocusItem === Window.contentItem)
            pages.forceActiveFocus(Qt.PopupFocusReason);
        Qt.callLater(keepFocusInDialog);
    }

    // If a page takes the focus below a dialog that the user has requested, the dialog gets it
    // back.
    function keepFocusInDialog() {
        if (pages.activeFocus)
            dialogs.topRequested()?.forceActiveFocus(Qt.PopupFocusReason);
    }

    // Without a tray icon, the user couldn't open the closed window again, so the program ends.
    Connections {
        target: root.Window.window

        function onClosing(close) {
            const desktop = tray.item as TraySetup;
            close.accepted = desktop?.keepsProgram() || AppRouter.quit();
            if (!close.accepted)
                desktop?.cubit.showWindow(); // a minimised window would hide the question
        }
    }

    DeepLinkListener {}

    SecondPressFilter {
        overlay: T.Overlay.overlay
        page: AppRouter.state.pagePath
    }

    Announcement {
        id: announcement

        DescriptionChanges {
            onChanged: description => announcement.say(description)
        }
    }

    Connections {
        target: AppNavigator

        function routedViewOf(view: Item): RoutedView {
            while (view && !(view instanceof RoutedView))
                view = view.parent;
            return view as RoutedView;
        }

        function onGoRequested(location, attached) {
            AppRouter.go(location, attached ?? {});
        }

        function onPushRequested(name, attached) {
            AppRouter.push(name, {}, attached ?? {});
        }

        function onPushWithValuesRequested(name, values, attached) {
            AppRouter.push(name, values, attached ?? {});
        }

        function onChatDialogRequested(name, interlocutor, attached) {
            AppRouter.push(name, {
                id: interlocutor.id,
                type: interlocutor.type
            }, attached ?? {});
        }

        function onChatRequested(interlocutor) {
            AppRouter.openChat(interlocutor);
        }

        function onCloseRequested(view) {
            AppRouter.close(routedViewOf(view)?.page.key ?? -1);
        }

        function onLeaveRequested(view) {
            AppRouter.leave(routedViewOf(view)?.page.key ?? -1);
        }

        function onChangesReported(view, hasChanges) {
            AppRouter.setChanged(routedViewOf(view)?.page.key ?? -1, hasChanges);
        }
    }

    FilePickerOverlay {
        anchors.fill: parent
        anchors.bottomMargin: root.keyboardHeight

        TapOutsideToUnfocus {
            id: pages

            Keys.onEscapePressed: event => {
                event.accepted = AppTheme.isMobilePlatform;
                if (event.accepted)
                    AppRouter.back();
            }

            PageTransition {
                anchors.fill: parent
                isShown: AppRouter.state.showsSignedInArea

                Loader {
                    anchors.fill: parent
                    focus: true
                    active: AppRouter.state.hasSignedInArea
                    source: AppTheme.isMobilePlatform ? "PhoneShell.qml" : "SignedInShell.qml"
                }
            }

            RoutedPages {
                anchors.fill: parent
                pages: AppRouter.rootPages
            }

            RoutedDialogs {
                id: dialogs

                anchors.fill: parent
            }
        }
    }

    // Shows the design's grid, to check layouts.
    Shortcut {
        sequence: "F12"
        enabled: root.isTest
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

        active: !AppTheme.isMobilePlatform
        sourceComponent: TraySetup {}
    }
}
