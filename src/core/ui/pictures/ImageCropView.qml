import QtQuick

import Orvo.Ui

// A picture behind a round crop window. The user moves and zooms the picture; the window stays in
// place.
Item {
    id: root

    required property ImageCropController controller
    required property string text // for screen readers

    readonly property real keyStep: 10

    implicitWidth: controller.viewSize.width
    implicitHeight: width * controller.viewSize.height / controller.viewSize.width
    clip: true
    activeFocusOnTab: true

    Accessible.role: Accessible.Graphic
    Accessible.name: text
    Accessible.description: qsTr("Arrow keys move the picture, plus and minus zoom it.")
    Accessible.focusable: true

    Keys.onLeftPressed: controller.moveBy(Qt.point(-keyStep, 0))
    Keys.onRightPressed: controller.moveBy(Qt.point(keyStep, 0))
    Keys.onUpPressed: controller.moveBy(Qt.point(0, -keyStep))
    Keys.onDownPressed: controller.moveBy(Qt.point(0, keyStep))
    Keys.onPressed: event => {
        const isCloser = event.key === Qt.Key_Plus || event.key === Qt.Key_Equal;
        event.accepted = isCloser || event.key === Qt.Key_Minus;
        if (event.accepted)
            controller.onCropPointerSignal(Qt.point(view.width / 2, view.height / 2), isCloser ? -keyStep : keyStep);
    }

    Item {
        id: view

        width: root.controller.viewSize.width
        height: root.controller.viewSize.height
        transformOrigin: Item.TopLeft
        scale: root.width / width

        Rectangle {
            anchors.fill: parent
            color: AppTheme.imageCrop.backgroundColor
        }

        PictureItem {
            x: root.controller.pictureRect.x
            y: root.controller.pictureRect.y
            width: root.controller.pictureRect.width
            height: root.controller.pictureRect.height
            image: root.controller.preview
        }

        PictureItem {
            x: root.controller.detailRect.x
            y: root.controller.detailRect.y
            width: root.controller.detailRect.width
            height: root.controller.detailRect.height
            image: root.controller.detail
        }

        // A ring that is wide enough to cover the corners.
        Rectangle {
            anchors.centerIn: parent
            width: root.controller.cropSize + 2 * border.width
            height: width
            radius: width / 2
            color: "transparent"
            border.width: parent.width / 2
            border.color: Qt.alpha(AppTheme.textDark, 0.85)
        }

        // Only handles the wheel. If it accepted buttons, the handlers wouldn't get the second
        // finger.
        MouseArea {
            anchors.fill: parent
            acceptedButtons: Qt.NoButton
            cursorShape: drag.active ? Qt.ClosedHandCursor : Qt.OpenHandCursor
            onWheel: wheel => {
                const distance = wheel.pixelDelta.y !== 0 ? wheel.pixelDelta.y : wheel.angleDelta.y * 100 / 120;
                root.controller.onCropPointerSignal(Qt.point(wheel.x, wheel.y), -distance);
            }
        }

        DragHandler {
            id: drag

            target: null
            dragThreshold: 2 // pixels; less than the page needs to begin scrolling
            onActiveChanged: {
                if (active)
                    root.controller.onCropScaleStart(centroid.position);
            }
            onCentroidChanged: {
                if (active)
                    root.controller.onCropScaleUpdate(centroid.position, 1);
            }
        }

        PinchHandler {
            target: null
            onActiveChanged: {
                if (active)
                    root.controller.onCropScaleStart(centroid.position);
            }
            onActiveScaleChanged: {
                if (active)
                    root.controller.onCropScaleUpdate(centroid.position, activeScale);
            }
        }
    }

    FocusFrame {
        anchors.fill: parent
        visible: root.activeFocus
        distance: -4
    }
}
