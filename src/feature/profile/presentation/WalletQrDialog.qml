import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The QR code for payments to a user's wallet.
TitledDialog {
    id: root

    required property string userId

    property WalletQrCubit cubit: WalletQrCubit {}

    title: qsTr("QVwallet")
    Component.onCompleted: cubit.loadWalletQr(userId)

    AppText {
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("If you want to fund my wallet, scan this QR code with your banking app or from within your own QVwallet.")
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    Rectangle {
        implicitWidth: AppTheme.isMobilePlatform ? 232 : 300
        implicitHeight: implicitWidth
        radius: 12
        color: code.status === Image.Ready ? AppTheme.white : AppTheme.greyBackground
        Layout.alignment: Qt.AlignHCenter

        SvgIcon {
            anchors.centerIn: parent
            visible: code.status !== Image.Ready
            icon: IconAssets.wallet
            size: 48
            tint: AppTheme.darkGrey
        }

        Image {
            id: code

            anchors.fill: parent
            source: root.cubit.state
            sourceSize: Qt.size(600, 600)
            fillMode: Image.PreserveAspectFit
            asynchronous: true
            Accessible.role: Accessible.Graphic
            Accessible.name: qsTr("QR code of the wallet")
        }
    }
}
