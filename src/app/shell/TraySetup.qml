pragma ComponentBehavior: Bound

import QtQml

import Orvo.Shell

// The tray's icon, where the desktop has a tray.
Instantiator {
    id: root

    property TrayCubit cubit: TrayCubit {}

    active: cubit.state
    delegate: TrayIcon {
        cubit: root.cubit
    }
    Component.onCompleted: cubit.start()
}
