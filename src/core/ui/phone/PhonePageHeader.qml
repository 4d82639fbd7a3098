import QtQuick

import Orvo.Ui

// The header of a phone's page: a back button, the title and the page's actions.
Item {
    id: root

    required property string title
    property string titleDetail // after the title, in grey
    property var backAction: () => AppNavigator.leaveRequested(root)
    default property alias actions: actionRow.data

    implicitHeight: 56

    TapTargetIconButton {
        id: backButton

        anchors.left: parent.left
        anchors.leftMargin: 12
        anchors.verticalCenter: parent.verticalCenter
        icon: IconAssets.back_mobile
        text: qsTr("Back")
        visible: action !== null
        action: root.backAction
    }

    Row {
        id: heading

        readonly property real minX: 12 + (backButton.visible ? backButton.width : 0)
        readonly property real maxRight: root.width - 12 - actionRow.width

        // Centred, unless the buttons need the space.
        x: Math.max(minX, Math.min((root.width - width) / 2, maxRight - width))
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8

        AppText {
            width: Math.min(Math.ceil(implicitWidth), heading.maxRight - heading.minX - (detail.visible ? detail.width + heading.spacing : 0))
            style: AppTextStyles.regular18
            text: root.title
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
            elide: Text.ElideRight
            Accessible.role: Accessible.Heading
            Accessible.name: detail.visible ? root.title + " " + root.titleDetail : root.title
        }

        AppText {
            id: detail

            visible: text !== ""
            style: AppTextStyles.regular18.withColor(AppTheme.greyText)
            text: root.titleDetail
            Accessible.ignored: true
        }
    }

    Row {
        id: actionRow

        anchors.right: parent.right
        anchors.rightMargin: 12
        anchors.verticalCenter: parent.verticalCenter
    }
}
