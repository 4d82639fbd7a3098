import QtQuick

import Orvo.Shell

// The tray's icon, where the desktop has a tray. Others don't load what it is made of.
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
