import QtQuick

import Orvo.Profile
import Orvo.Ui

// The menu that replaces or deletes the signed-in user's photo or the organization's logo.
AppPopupMenu {
    id: root

    property bool isLogo: false

    readonly property PhotoEditCubit cubit: PhotoEditCubit {
        isLogo: root.isLogo
        onCropRequested: picture => AppNavigator.pushRequested(root.isLogo ? "organizationAvatarCrop" : "avatarCrop", {
            picture: picture,
            isLogo: root.isLogo
        })
        onPhotoOpenFailed: root.showError(qsTr("Choose photo"), qsTr("Cannot open photo"))
        onPhotoDeleteFailed: root.showError(qsTr("Delete photo"), qsTr("Something went wrong, try again."))
    }

    function showError(title: string, message: string) {
        AppNavigator.pushRequested("showMeetingErrorDialog", {
            title: title,
            message: message
        });
    }

    text: isLogo ? qsTr("Edit organization logo") : qsTr("Edit profile photo")
    entries: [
        MenuTextEntry {
            text: qsTr("Choose photo")
            icon: IconAssets.photo_or_video
            action: () => root.cubit.choosePhoto(text, qsTr("Pictures"))
        },
        MenuSeparatorEntry {},
        MenuTextEntry {
            text: qsTr("Delete photo")
            icon: IconAssets.delete_in_round
            action: () => root.cubit.deletePhoto()
        }
    ]
}
