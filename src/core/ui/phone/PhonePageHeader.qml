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
        visible: action !== null
        action: root.backAction
    }

    AppText {
        readonly property real first: 12 + (start.visible ? start.width : 0)
        readonly property real last: parent.width - 12 - end.width

        // In the middle, as far as its neighbours leave the room.
        x: Math.max(first, Math.min((parent.width - width) / 2, last - width))
        anchors.verticalCenter: parent.verticalCenter
        width: Math.min(Math.ceil(implicitWidth), last - first)
        style: AppTextStyles.regular18
        text: root.title
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 14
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
