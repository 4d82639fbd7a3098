import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// Crops a chosen picture before it becomes the user's photo or the organization's logo.
ColumnLayout {
    id: root

    required property var picture // a PickedImage
    required property bool isLogo
    property real maxPictureHeight: Infinity

    readonly property string title: isLogo ? qsTr("Edit organization logo") : qsTr("Edit profile photo")
    readonly property ImageCropController crop: ImageCropController {
        picture: root.picture
    }
    property PhotoEditCubit cubit: PhotoEditCubit {
        isLogo: root.isLogo
        onPhotoSaved: root.close()
    }
    readonly property bool isBusy: cubit.state === DialogActionStatus.Processing

    function close() {
        AppNavigator.closeRequested(root);
    }

    spacing: 16

    ImageCropView {
        controller: root.crop
        text: root.title
        enabled: !root.isBusy
        focus: true
        Layout.fillWidth: true
        Layout.maximumWidth: root.maxPictureHeight * root.crop.viewSize.width / root.crop.viewSize.height
        Layout.alignment: Qt.AlignHCenter
    }

    InlineErrorMessage {
        visible: root.cubit.state === DialogActionStatus.Error
        text: qsTr("Something went wrong, try again.")
        withIcon: false
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 16

        SecondaryButton {
            text: qsTr("Cancel")
            action: () => root.close()
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        PrimaryButton {
            text: qsTr("Choose")
            loading: root.isBusy
            action: () => root.cubit.savePhoto(root.crop)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
