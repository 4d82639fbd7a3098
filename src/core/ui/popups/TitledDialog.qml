import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog with a title and a button that closes it.
ContentBox {
    id: root

    required property string title
    property string titleDetail // after the title, in grey
    default property alias body: column.data
    property var closeAction: () => AppNavigator.closeRequested(root)

    // For when what had the keyboard goes.
    function focusCloseButton() {
        closeButton.forceActiveFocus();
    }

    implicitWidth: 438
    padding: 48
    spacing: 32

    Accessible.role: Accessible.Dialog
    Accessible.name: title.replace("\n", " ")

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    content: ColumnLayout {
        id: column

        spacing: root.spacing

        RowLayout {
            spacing: 8

            AppText {
                style: AppTextStyles.bold26
                text: root.title
                wrapMode: Text.Wrap
                Layout.fillWidth: true
                Layout.maximumWidth: root.titleDetail === "" ? Number.POSITIVE_INFINITY : Math.ceil(implicitWidth)
            }

            AppText {
                visible: text !== ""
                style: AppTextStyles.regular26.withColor(AppTheme.darkGrey)
                text: root.titleDetail
                Layout.fillWidth: true
            }

            TapTargetIconButton {
                id: closeButton

                icon: IconAssets.close_big
                text: qsTr("Close")
                action: root.closeAction
                Layout.alignment: Qt.AlignTop
            }
        }
    }
}
