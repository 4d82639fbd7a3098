import QtQuick

import Orvo.Ui

// An area that scrolls in both directions: by its scroll bars, by dragging and by the wheel
// (horizontally with Shift).
Flickable {
    id: root

    // The background of the scroll bars, for areas where they would cover clickable content.
    property color barBackground: "transparent"
    property real barGap: 0

    function scrollTo(x: real, y: real) {
        contentX = Math.max(0, Math.min(contentWidth - width, x));
        contentY = Math.max(0, Math.min(contentHeight - height, y));
    }

    // Scrolls as little as possible. If `place` is larger than the area, its top left corner is
    // shown.
    function scrollIntoView(place: rect) {
        const margin = 16;
        const x = Math.min(place.x - margin, Math.max(contentX, place.right + margin - width));
        const y = Math.min(place.y - margin, Math.max(contentY, place.bottom + margin - height));
        scrollTo(x, y);
    }

    // Returns false if the key doesn't scroll or the end is reached.
    function scrollByKey(key: int): bool {
        const steps = {
            [Qt.Key_Left]: Qt.point(-40, 0),
            [Qt.Key_Right]: Qt.point(40, 0),
            [Qt.Key_Up]: Qt.point(0, -40),
            [Qt.Key_Down]: Qt.point(0, 40),
            [Qt.Key_PageUp]: Qt.point(0, -height),
            [Qt.Key_PageDown]: Qt.point(0, height),
            [Qt.Key_Home]: Qt.point(-contentWidth, -contentHeight),
            [Qt.Key_End]: Qt.point(contentWidth, contentHeight)
        };
        const step = steps[key] ?? Qt.point(0, 0);
        const before = Qt.point(contentX, contentY);
        scrollTo(contentX + step.x, contentY + step.y);
        return contentX !== before.x || contentY !== before.y;
    }

    boundsBehavior: Flickable.StopAtBounds
    clip: true

    AppScrollBar.vertical: AppScrollBar {
        leftPadding: root.barGap
        background: Rectangle {
            color: root.barBackground
        }
    }
    AppScrollBar.horizontal: AppScrollBar {
        topPadding: root.barGap
        background: Rectangle {
            color: root.barBackground
        }
    }

    WheelHandler {
        acceptedModifiers: Qt.ShiftModifier
        onWheel: event => root.scrollTo(root.contentX - (event.angleDelta.y || event.angleDelta.x), root.contentY)
    }
}
