pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// The buttons of a phone's composer that send photos and videos from the camera, and files.
Row {
    id: root

    required property interlocutor interlocutor

    property AttachMediaCubit cubit: AttachMediaCubit {}
    property CameraPage camera: null

    function openCamera(isFilm: bool) {
        camera = cameras.createObject(root, { isFilm });
        camera.open();
    }

    onInterlocutorChanged: cubit.setInterlocutor(interlocutor)
    onVisibleChanged: {
        if (!visible)
            camera?.close();
    }

    // A button that opens a sheet with its entries. `text` is the title of the sheet.
    component SheetButton: AppPopupMenu {
        id: button

        required property string icon

        enabled: !root.cubit.state
        focusPolicy: Qt.TabFocus // a tap leaves the focus in the text field
        horizontalPadding: 8
        verticalPadding: 12

        SvgIcon {
            icon: button.icon
            opacity: root.cubit.state ? 0.4 : 1
        }
    }

    SheetButton {
        text: qsTr("Media type")
        icon: IconAssets.photo_camera
        Accessible.name: qsTr("Camera")
        entries: [
            MenuTextEntry {
                text: qsTr("Photo")
                icon: IconAssets.photo_camera
                action: () => root.openCamera(false)
            },
            MenuTextEntry {
                text: qsTr("Video recording")
                icon: IconAssets.camera_enabled
                action: () => root.openCamera(true)
            }
        ]
    }

    SheetButton {
        text: qsTr("Choose document")
        icon: IconAssets.file
        Accessible.name: qsTr("Attach file")
        entries: [
            MenuTextEntry {
                text: qsTr("Choose from files")
                icon: IconAssets.file
                action: () => root.cubit.attachFile()
            },
            MenuTextEntry {
                text: qsTr("Choose photo or video")
                icon: IconAssets.photo_or_video
                action: () => root.cubit.pickAndSendGalleryMedia()
            }
        ]
    }

    Component {
        id: cameras

        CameraPage {
            interlocutor: root.interlocutor
            onClosed: destroy()
        }
    }
}
