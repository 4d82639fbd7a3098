import QtQuick

import Orvo.Attachments
import Orvo.Ui

// One picture on the whole screen of a phone. A tap on it shows and hides the way back, one beside
// it goes back, and two fingers make it larger.
FocusScope {
    id: root

    required property peek peek
    required property var interlocutor // whose chat it is in

    property MediaViewerCubit cubit: MediaViewerCubit {}
    property Window screenWindow: null
    property int formerVisibility: Window.AutomaticVisibility

    function fillScreen() {
        if (!Window.window || screenWindow)
            return;
        screenWindow = Window.window;
        formerVisibility = screenWindow.visibility;
        screenWindow.visibility = Window.FullScreen;
    }

    Window.onWindowChanged: fillScreen()
    Component.onCompleted: fillScreen()
    Component.onDestruction: {
        if (screenWindow)
            screenWindow.visibility = formerVisibility;
    }

    Accessible.name: peek.fileName

    Rectangle {
        anchors.fill: parent
        color: AppTheme.overlayIconButton.backgroundColor
    }

    InlineSnackbarArea {
        anchors.fill: parent
        controller: SnackbarController {}

        Item {
            MouseArea {
                anchors.fill: parent
                onClicked: mouse => {
                    if (picture.isOnPicture(mapToItem(picture, mouse.x, mouse.y)))
                        root.cubit.toggle();
                    else
                        AppNavigator.closeRequested(root);
                }
            }

            ViewedPicture {
                id: picture

                width: parent.width
                height: parent.height
                peek: root.peek

                PinchHandler {
                    minimumScale: 1
                    maximumScale: 4
                    minimumRotation: 0
                    maximumRotation: 0
                    onActiveChanged: {
                        if (active || picture.scale > 1)
                            return;
                        picture.x = 0;
                        picture.y = 0;
                    }
                }

                DragHandler {
                    enabled: picture.scale > 1
                }
            }

            AttachmentOptionsMenu {
                anchors.fill: parent
                tile: root
                attachment: root.peek
                interlocutor: root.interlocutor
                tellsOfSaving: true
            }
        }
    }

    Rectangle {
        width: parent.width
        height: root.cubit.state || close.visualFocus ? 88 : 0
        color: AppTheme.overlayIconButton.buttonStyle.background.normal
        clip: true

        Behavior on height {
            NumberAnimation {
                duration: 200
                easing.type: Easing.InOutSine
            }
        }

        TapTargetIconButton {
            id: close

            anchors.right: parent.right
            anchors.bottom: parent.bottom
            anchors.rightMargin: 12
            focus: true
            icon: IconAssets.close_medium
            text: qsTr("Close")
            tint: AppTheme.overlayIconButton.buttonStyle.foreground.normal
            action: () => AppNavigator.closeRequested(root)
        }
    }
}
