import QtQuick

import Orvo.Shell

// The tray's icon, where the desktop has a tray.
Loader {
    id: root

    property TrayCubit cubit: TrayCubit {}

    active: cubit.state
    sourceComponent: TrayIcon {
        cubit: root.cubit // qmllint disable unqualified
    }
    Component.onCompleted: cubit.start()
}
