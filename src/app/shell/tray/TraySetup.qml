import QtQuick

import Orvo.Shell

// Loads the tray icon only if the desktop has a tray.
Loader {
    id: root

    property TrayCubit cubit: TrayCubit {}
    readonly property bool hasTray: cubit.state

    function keepsProgram(): bool {
        return item?.keepsProgram() ?? false; // qmllint disable
    }

    onHasTrayChanged: setSource(hasTray ? "TrayIcon.qml" : "", {
        cubit: root.cubit
    })
    Component.onCompleted: cubit.start()
}
