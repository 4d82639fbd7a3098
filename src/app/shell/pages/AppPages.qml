import QtQuick
import QtQuick.Templates as T

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// What the window shows: the pages that the router opens, and the dialogs over them.
Item {
    id: root

    required property bool isTest

    // What the on-screen keyboard covers. It tells its place on the screen, also after it has gone.
    readonly property real keyboardHeight: {
        const keyboard = Qt.inputMethod.keyboardRectangle;
        const bottom = (Window.window?.y ?? 0) + height;
        return Qt.inputMethod.visible && keyboard.height > 0 ? Math.max(0, bottom - keyboard.y) : 0;
    }

    // A menu or dialog that closes gives the keyboard back.
    Window.onActiveFocusItemChanged: {
        if (Window.activeFocusItem === Window.contentItem)
            pages.forceActiveFocus(Qt.PopupFocusReason);
        Qt.callLater(keepKeyboard);
    }

    // What lies below a dialog that was asked for gets the keyboard once that is closed.
    function keepKeyboard() {
        if (pages.activeFocus)
            dialogs.topAsked()?.forceActiveFocus(Qt.PopupFocusReason);
    }

    // Without an icon in a tray, nothing could bring the window back: the program ends with it.
    Connections {
        target: root.Window.window

        function onClosing(close) {
            close.accepted = (tray.item as TraySetup)?.keepsProgram() || AppRouter.quit();
        }
    }

    DeepLinkListener {}

    SecondPressFilter {
        overlay: T.Overlay.overlay
        page: AppRouter.state.pagePath
    }

    Announcement {
        id: voice

        DescriptionChanges {
            onChanged: description => voice.say(description)
        }
    }

    Connections {
        target: AppNavigator

        function placeOf(view: Item): RoutedView {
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
            AppRouter.close(placeOf(view)?.page.key ?? -1);
        }

        function onLeaveRequested(view) {
            AppRouter.leave(placeOf(view)?.page.key ?? -1);
        }

        function onChangesReported(view, hasChanges) {
            AppRouter.setChanged(placeOf(view)?.page.key ?? -1, hasChanges);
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

    // Shows the design's grid to those who check the layouts.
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
