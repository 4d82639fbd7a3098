import QtQuick
import QtQuick.Window
import Qt.labs.platform as Platform

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The tray icon. A click shows the window, but some desktops open the menu with every click. The
// menu can also close the window or end the program.
Item {
    id: root

    required property TrayCubit cubit

    // Returns whether the icon can show a closed window again, and lets the program run without a
    // window only then. Some desktops have a tray that shows no icons.
    function keepsProgram(): bool {
        cubit.keepRunningWithoutWindow(icon.available);
        return icon.available;
    }

    Component.onDestruction: cubit.keepRunningWithoutWindow(false)

    Platform.SystemTrayIcon {
        id: icon

        visible: true
        tooltip: "Orvo"
        icon.source: "qrc:/" + IconAssets.qv_signet
        onActivated: reason => {
            if (reason === Platform.SystemTrayIcon.Trigger)
                root.cubit.showWindow();
        }

        menu: Platform.Menu {
            Platform.MenuItem {
                text: qsTr("Show Orvo")
                onTriggered: root.cubit.showWindow()
            }
            Platform.MenuItem {
                text: qsTr("Close")
                onTriggered: root.cubit.closeWindow()
            }
            Platform.MenuItem {
                text: qsTr("Quit Orvo")
                onTriggered: {
                    if (!AppRouter.quit())
                        root.cubit.showWindow(); // shows the question
                }
            }
        }
    }
}
