import QtQuick

import Orvo.Attachments
import Orvo.Ui

// The buttons over an attachment, and a notice after each action.
Item {
    id: root

    required property peek attachment
    required property interlocutor interlocutor
    required property bool isOwn
    required property bool isShown
    required property bool isTileClickable

    readonly property appButtonStyle buttonStyle: {
        if (attachment.imageUrl !== "" || !cubit.state.isFile)
            return AppTheme.attachmentTiles.translucentButton;
        return isOwn ? AppTheme.attachmentTiles.greyTile : AppTheme.attachmentTiles.whiteTile;
    }
    readonly property bool isBusy: cubit.state.isSaving || notice.visible || buttons.opacity > 0

    property AttachmentDownloadCubit cubit: AttachmentDownloadCubit {
        onSaved: notice.tell(qsTr("File has been saved"))
    }

    function watch() {
        cubit.watchDownloads(attachment, interlocutor);
    }

    function copyLink() {
        Clipboard.copyText(attachment.link);
        notice.tell(cubit.state.isFile ? qsTr("File has been copied") : qsTr("Link has been copied"));
    }

    Component.onCompleted: {
        watch();
        buttons.opacity = Qt.binding(() => isShown ? 1 : 0); // bound only now, so that the buttons fade in
    }
    onAttachmentChanged: watch()

    component ActionButton: CircleIconButton {
        diameter: 44
        iconSize: 20
        focusPolicy: Qt.TabFocus
    }

    Row {
        id: buttons

        // While the buttons fade in, clicks are meant for the tile below them.
        readonly property bool takesClicks: opacity === 1 || !root.isTileClickable

        anchors.right: parent.right
        anchors.rightMargin: 8
        y: root.attachment.imageUrl === "" ? (parent.height - height) / 2 : 8
        spacing: 8
        visible: root.isShown || opacity > 0
        opacity: 0

        Behavior on opacity {
            NumberAnimation {
                duration: 400
            }
        }

        ActionButton {
            id: saving

            style: root.buttonStyle
            visible: root.cubit.state.isSavable
            takesClicks: buttons.takesClicks
            icon: IconAssets.download
            text: qsTr("Download")
            isToggle: true // a double click saves the file only once
            action: () => root.cubit.download() // does nothing while the file is being saved

            contentItem: Item {
                ThemedSvgIcon {
                    visible: !loader.visible
                    icon: saving.icon
                    size: saving.iconSize
                }

                KitLoader {
                    id: loader

                    visible: root.cubit.state.isSaving
                    size: saving.iconSize
                }
            }
        }

        ActionButton {
            id: copying

            style: root.buttonStyle
            takesClicks: buttons.takesClicks
            icon: IconAssets.copy
            text: qsTr("Copy link")
            action: () => root.copyLink()
        }
    }

    ContentBox {
        id: notice

        property real passed: 1 // fraction of the display time

        function tell(text: string) {
            label.text = text;
            announcement.say(text);
            fading.restart();
        }

        property NumberAnimation fading: NumberAnimation {
            target: notice
            property: "passed"
            from: 0
            to: 1
            duration: 2000
            easing.type: Easing.InOutSine
        }

        anchors.right: buttons.right
        // Links and files have the notice above the buttons: below the newest message there is no
        // space.
        y: root.attachment.imageUrl === "" ? buttons.y - height - 4 : buttons.y + buttons.height + 4
        visible: passed < 1
        opacity: Math.min(1, (1 - passed) / 0.75)
        horizontalPadding: 8
        verticalPadding: 4

        data: Announcement {
            id: announcement
        }

        background: Rectangle {
            radius: 4
            color: AppTheme.white
            border.color: AppTheme.borderGrey
        }

        AppText {
            id: label

            style: AppTextStyles.semiBold12.withColor(AppTheme.darkGrey)
        }
    }
}
