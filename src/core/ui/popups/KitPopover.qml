pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Shows a bubble beside its content while the content is hovered or focused. Code can also show and
// hide the bubble. Clicks pass through the bubble to the items below.
ContentBox {
    id: root

    // Item already defines `Left` and `Right` with these values.
    enum Direction { Left = 3, Right = 5, Down, Up }

    property int direction: KitPopover.Right
    property real offset: 0 // between the content and the arrow
    property real arrowLength: 12
    property int waitDuration: 0
    property int showDuration: 100 // milliseconds until the bubble hides after the pointer has left
    property Component popover: null // null: no bubble opens
    property bool isRequested: false // shows the bubble without hover or focus

    readonly property bool shouldShow: popover !== null && (isRequested || hover.hovered || (content?.visualFocus ?? false))

    // Null until it is first shown.
    readonly property T.Popup bubble: bubbles.object as T.Popup

    function show() {
        bubbles.active = true;
        bubble.open();
    }
    function hide() {
        bubble?.close();
    }

    onShouldShowChanged: timeout.restart()

    data: [
        HoverHandler {
            id: hover
        },
        Timer {
            id: timeout

            interval: root.shouldShow ? root.waitDuration : root.showDuration
            onTriggered: root.shouldShow ? root.show() : root.hide()
        },
        Instantiator {
            id: bubbles

            active: false

            KitPopup {
                id: popup

                // The side where the bubble opens. It differs from `direction` if there is too
                // little space, because the bubble would cover its content.
                property int side: root.direction
                readonly property bool isBeside: side === KitPopover.Left || side === KitPopover.Right
                readonly property real distance: root.offset + root.arrowLength

                function sideWithSpace(): int {
                    const place = root.mapToItem(null, 0, 0);
                    const space = {
                        [KitPopover.Left]: place.x - width,
                        [KitPopover.Right]: root.Window.width - place.x - root.width - width,
                        [KitPopover.Up]: place.y - height,
                        [KitPopover.Down]: root.Window.height - place.y - root.height - height
                    };
                    const sides = [KitPopover.Left, KitPopover.Right, KitPopover.Down, KitPopover.Up];
                    if (root.direction >= KitPopover.Down)
                        sides.reverse();
                    return [root.direction, ...sides].find(side => space[side] >= distance + margins) ?? root.direction;
                }

                readonly property QtObject emptyMask: QtObject {
                    function contains(place: point): bool {
                        return false;
                    }
                }

                onAboutToShow: {
                    side = sideWithSpace();
                    contentItem.parent.containmentMask = emptyMask;
                }
                onIsParentInViewChanged: {
                    if (!isParentInView)
                        close();
                }

                parent: root
                x: {
                    if (!isBeside)
                        return (root.width - width) / 2;
                    return side === KitPopover.Left ? -width - distance : root.width + distance;
                }
                y: {
                    if (isBeside)
                        return (root.height - height) / 2;
                    return side === KitPopover.Up ? -height - distance : root.height + distance;
                }
                implicitWidth: Math.max(30, implicitContentWidth + leftPadding + rightPadding)
                implicitHeight: implicitContentHeight + topPadding + bottomPadding
                padding: 12
                margins: 8
                closePolicy: T.Popup.CloseOnEscape

                contentItem: LazyView {
                    view: root.popover
                }

                background: Item {
                    BoxShadow {
                        anchors.fill: parent
                        radius: 4
                        shadow: AppTheme.smallShadowUp
                    }

                    // The arrow: the half of a rotated square that extends beyond the bubble.
                    Rectangle {
                        readonly property real middle: popup.isBeside ? root.height / 2 - popup.y : root.width / 2 - popup.x
                        readonly property real edge: {
                            if (popup.side === KitPopover.Left)
                                return parent.width;
                            return popup.side === KitPopover.Up ? parent.height : 0;
                        }

                        x: (popup.isBeside ? edge : middle) - width / 2
                        y: (popup.isBeside ? middle : edge) - height / 2
                        width: root.arrowLength * Math.SQRT2
                        height: width
                        rotation: 45
                        color: AppTheme.white
                        antialiasing: true
                    }

                    Rectangle {
                        anchors.fill: parent
                        radius: 4
                        color: AppTheme.white
                    }
                }

                enter: Transition {
                    NumberAnimation {
                        property: "opacity"
                        from: 0
                        to: 1
                        duration: 150
                        easing.type: Easing.InOutSine
                    }
                }
                exit: Transition {
                    NumberAnimation {
                        property: "opacity"
                        to: 0
                        duration: 75
                        easing.type: Easing.InOutSine
                    }
                }
            }
        }
    ]
}
