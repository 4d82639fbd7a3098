import QtQuick

import Orvo.Shell

// The area of one signed-in user. What follows the session lives here and ends with it.
FocusScope {
    id: root

    property SessionEventsCubit sessionEvents: SessionEventsCubit {}
    property ConnectionStatusCubit connection: ConnectionStatusCubit {}
    property StorageStatusCubit storage: StorageStatusCubit {}
    property PendingTextResendCubit pendingTexts: PendingTextResendCubit {}

    Component.onCompleted: {
        sessionEvents.wireSessionEventHandlers();
        connection.startAutoReconnectWatch();
        pendingTexts.start();
    }

    NavigationBarShell {
        anchors.fill: parent
        focus: true
        isConnected: root.connection.state
        isStorageWritable: root.storage.state
    }
}
