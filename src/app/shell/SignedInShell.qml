import QtQuick

import Orvo.Shell

// The area of one signed-in user.
FocusScope {
    id: root

    property ConnectionStatusCubit connection: ConnectionStatusCubit {}
    property StorageStatusCubit storage: StorageStatusCubit {}

    NavigationBarShell {
        anchors.fill: parent
        focus: true
        isConnected: root.connection.state
        isStorageWritable: root.storage.state
    }
}
