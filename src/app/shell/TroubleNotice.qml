import QtQuick

import Orvo.Shell
import Orvo.Ui

// Tells the signed-in user why messages aren't received or stored.
FadeSwitch {
    id: root

    property ConnectionStatusCubit connection: ConnectionStatusCubit {}
    property StorageStatusCubit storage: StorageStatusCubit {}

    readonly property string trouble: {
        if (!connection.state)
            return qsTr("No connection. Orvo is reconnecting…");
        return storage.state ? "" : qsTr("New messages can't be saved. Is the disk full?");
    }

    // Keeps the last text while the notice fades out.
    onTroubleChanged: {
        if (trouble !== "")
            notice.message.text = trouble;
    }

    implicitWidth: notice.implicitWidth
    implicitHeight: notice.implicitHeight
    isShown: trouble !== ""

    SnackbarView {
        id: notice

        width: parent.width
        message.icon: IconAssets.error_info
    }
}
