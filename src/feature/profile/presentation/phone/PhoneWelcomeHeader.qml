import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// Greets the signed-in user above the first page. Child items are placed at the end.
ContentBox {
    id: root

    required property UserMenuCubit user
    default property alias trailing: bar.data

    leftPadding: 24
    rightPadding: 12
    verticalPadding: 4

    content: OwnNameBar {
        id: bar

        user: root.user
        text: qsTr("Welcome %1").arg(root.user.state.shortName)
    }
}
