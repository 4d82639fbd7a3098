pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Attachments
import Orvo.Ui

// Lists the pasted files and sends them when the user confirms.
ContentBox {
    id: root

    required property var pasted

    property ClipboardConfirmCubit cubit: ClipboardConfirmCubit {}

    implicitWidth: 438
    padding: 24

    Component.onCompleted: cubit.show(pasted)

    Accessible.role: Accessible.Dialog
    Accessible.name: title.text

    background: Rectangle {
        radius: 12
        color: AppTheme.white
    }

    content: ColumnLayout {
        spacing: 16

        AppText {
            id: title

            Layout.fillWidth: true
            text: qsTr("Clipboard")
            style: AppTextStyles.bold26
        }

        AppText {
            Layout.fillWidth: true
            text: qsTr("Confirm sending clipboard content:")
            style: AppTextStyles.regular14
            wrapMode: Text.Wrap
        }

        KeyboardList {
            id: files

            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(contentHeight, 219)
            rowHeight: 108
            model: root.cubit.files
            reuseItems: false // each row loads its picture once

            Accessible.role: Accessible.List
            Accessible.name: root.Accessible.name

            AppScrollBar.vertical: AppScrollBar {}

            delegate: Item {
                id: row

                required property pastedFileRow item
                required property int index
                property PastedPictureCubit picture: PastedPictureCubit {}

                width: files.width
                height: files.rowHeight

                Component.onCompleted: picture.load(item, Math.ceil(100 * Screen.devicePixelRatio))

                Accessible.role: Accessible.ListItem
                Accessible.name: item.name

                FadingDivider {
                    width: parent.width
                    shown: row.index > 0
                }

                FocusFrame {
                    anchors.fill: parent
                    visible: files.focusShown && row.activeFocus
                    distance: 0
                }

                SvgIcon {
                    id: icon

                    anchors.verticalCenter: parent.verticalCenter
                    icon: IconAssets.file
                    size: 32
                }

                AppText {
                    anchors.left: icon.right
                    anchors.right: preview.left
                    anchors.margins: 8
                    anchors.verticalCenter: parent.verticalCenter
                    text: row.item.name
                    style: AppTextStyles.regular14
                    wrapMode: Text.Wrap
                    maximumLineCount: 3
                    elide: Text.ElideRight
                }

                Image {
                    id: preview

                    anchors.right: parent.right
                    anchors.rightMargin: 12
                    anchors.verticalCenter: parent.verticalCenter
                    width: 100
                    height: 100
                    source: row.picture.state
                    fillMode: Image.PreserveAspectFit
                }
            }
        }

        TileGrid {
            Layout.fillWidth: true
            columns: 2
            spacing: 16

            SecondaryButton {
                text: qsTr("Cancel")
                action: () => AppNavigator.closeRequested(root)
            }

            PrimaryButton {
                focus: true
                text: qsTr("Send")
                action: () => {
                    root.cubit.send();
                    AppNavigator.closeRequested(root);
                }
            }
        }
    }
}
