import QtQuick
import QtQuick.Window
import Qt.labs.platform as Platform

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// Brings the window back; its menu does so too, closes the window or ends the program. Some desktops
// open the menu with each click.
Item {
    id: root

    required property TrayCubit cubit

    // Whether it can bring the closed window back. A tray can be there without a place for icons.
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
                        root.cubit.showWindow(); // the user is asked there
                }
            }
        }
    }
}
