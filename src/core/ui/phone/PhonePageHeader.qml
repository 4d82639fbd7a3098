import QtQuick

import Orvo.Ui

// The head of a phone's page: the way back, the title, and at the end what can be done here.
Item {
    id: root

    required property string title
    property var backAction: () => AppNavigator.leaveRequested(root)
    default property alias actions: end.data

    implicitHeight: 56

    TapTargetIconButton {
        id: start

        anchors.left: parent.left
        anchors.leftMargin: 12
        anchors.verticalCenter: parent.verticalCenter
        icon: IconAssets.back_mobile
        text: qsTr("Back")
        action: root.backAction
    }

    AppText {
        anchors.centerIn: parent
        width: parent.width - 2 * (12 + Math.max(start.width, end.width))
        style: AppTextStyles.regular18
        text: root.title
        horizontalAlignment: Text.AlignHCenter
        elide: Text.ElideRight
        Accessible.role: Accessible.Heading
    }

    Row {
        id: end

        anchors.right: parent.right
        anchors.rightMargin: 12
        anchors.verticalCenter: parent.verticalCenter
    }
}
