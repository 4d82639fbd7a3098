import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Shows a picture on the whole screen of a phone. A tap on it shows or hides the close button, and
// a tap beside it closes the page. Two fingers zoom.
FocusScope {
    id: root

    required property peek peek
    required property interlocutor interlocutor // of the chat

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

                // How far the picture can be moved from the middle until its edge is visible.
                readonly property point slack: {
                    const painted = picture.picture.paintedRect;
                    return Qt.point(Math.max(0, (painted.width * scale - width) / 2), Math.max(0, (painted.height * scale - height) / 2));
                }

                function keepEdges() {
                    x = Math.max(-slack.x, Math.min(slack.x, x));
                    y = Math.max(-slack.y, Math.min(slack.y, y));
                }

                width: parent.width
                height: parent.height
                peek: root.peek
                onSlackChanged: keepEdges()

                PinchHandler {
                    xAxis.minimum: -picture.slack.x
                    xAxis.maximum: picture.slack.x
                    yAxis.minimum: -picture.slack.y
                    yAxis.maximum: picture.slack.y
                    minimumScale: 1
                    maximumScale: 4
                    minimumRotation: 0
                    maximumRotation: 0
                    onActiveChanged: {
                        picture.keepEdges();
                        if (!active)
                            picture.magnification = picture.scale; // loads a sharper picture, once after each pinch
                    }
                }

                DragHandler {
                    enabled: picture.scale > 1
                    xAxis.minimum: -picture.slack.x
                    xAxis.maximum: picture.slack.x
                    yAxis.minimum: -picture.slack.y
                    yAxis.maximum: picture.slack.y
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
