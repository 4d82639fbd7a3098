import QtQuick
import QtQuick.Templates as T

import Orvo.Attachments
import Orvo.Ui

// Shows the camera's picture in the whole window, with a button that takes a photo or a film.
KitPopup {
    id: root

    required property interlocutor interlocutor
    required property bool isFilm

    property CameraPageCubit cubit: CameraPageCubit {
        onPictureTaken: picture => view.image = picture
        onDone: root.close()
        onAccessDenied: {
            root.close();
            AppNavigator.pushRequested("openAppSettingsDialog", {
                description: root.isFilm ? qsTr("Orvo has not received access to video recording. To enable access, tap Settings and turn on Camera and Microphone.") : qsTr("Orvo has not received access to the camera. To enable access, tap Settings and turn on Camera.")
            });
        }
    }

    parent: T.Overlay.overlay
    width: parent?.width ?? 0
    height: parent?.height ?? 0
    modal: true
    focus: true
    closePolicy: T.Popup.CloseOnEscape
    Component.onCompleted: cubit.start(interlocutor, isFilm)

    background: Rectangle {
        color: AppTheme.overlayIconButton.backgroundColor
    }

    contentItem: FocusScope {
        id: page

        readonly property cameraPageState camera: root.cubit.state
        readonly property bool isTurned: width > height

        focus: true
        Accessible.role: Accessible.Dialog
        Accessible.name: root.isFilm ? qsTr("Video recording") : qsTr("Photo")

        PictureItem {
            id: view

            readonly property size taken: page.camera.pictureSize
            readonly property real zoom: Math.min(page.width / taken.width, page.height / taken.height)

            anchors.centerIn: parent
            visible: page.camera.isOpen
            width: visible ? taken.width * zoom : 0
            height: visible ? taken.height * zoom : 0
        }

        PageLoader {
            anchors.centerIn: parent
            visible: !page.camera.isOpen && !page.camera.hasFailed
        }

        SnackbarView {
            anchors.centerIn: parent
            width: Math.min(implicitWidth, parent.width - 48)
            visible: page.camera.hasFailed
            message.text: qsTr("Something went wrong, try again.")
            message.kind: QVSnackbarMessageType.Error
            message.icon: IconAssets.error
        }

        CircleIconButton {
            x: 12
            y: 12
            diameter: 48
            style: AppTheme.overlayIconButton.buttonStyle
            icon: IconAssets.back_mobile
            text: qsTr("Back")
            action: () => root.close()
        }

        KitTapArea {
            id: shutter

            x: page.isTurned ? page.width - width - 24 : (page.width - width) / 2
            y: page.isTurned ? (page.height - height) / 2 : page.height - height - 24
            width: 72
            height: 72
            focus: true
            text: {
                if (!root.isFilm)
                    return qsTr("Take photo");
                return page.camera.isRecording ? qsTr("Stop and send") : qsTr("Start recording");
            }
            action: page.camera.isBusy ? null : () => root.cubit.capture()

            background: Rectangle {
                radius: width / 2
                color: "transparent"
                border.width: 4
                border.color: AppTheme.white

                FocusFrame {
                    anchors.fill: parent
                    visible: shutter.visualFocus
                    radius: parent.radius
                }
            }

            contentItem: Item {
                Rectangle {
                    anchors.centerIn: parent
                    width: page.camera.isRecording ? 28 : 56
                    height: width
                    radius: page.camera.isRecording ? 6 : width / 2
                    color: root.isFilm ? AppTheme.red : AppTheme.white
                    opacity: shutter.pressed || page.camera.isBusy ? 0.6 : 1
                }
            }
        }
    }
}
