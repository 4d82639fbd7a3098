pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Explains its content in a bubble beside it, while the pointer or the keyboard is there. Code can
// show and hide the bubble too. Clicks go through it, to what it covers.
ContentBox {
    id: root

    // Every Item has a Left and a Right already, with these values.
    enum Direction { Left = 3, Right = 5, Down, Up }

    property int direction: KitPopover.Right
    property real offset: 0 // between the content and the arrow
    property real arrowLength: 12
    property int waitDuration: 0
    property int showDuration: 100 // after the pointer has left
    property Component popover: null // without it nothing opens
    property bool isRequested: false // otherwise than by the pointer or the keyboard on the content

    readonly property bool shouldShow: popover !== null && (isRequested || hover.hovered || (content?.visualFocus ?? false))

    // Created when first shown.
    readonly property T.Popup bubble: bubbles.object as T.Popup

    function show() {
        bubbles.active = true;
        bubble.open();
    }
    function hide() {
        bubble?.close();
    }

    onShouldShowChanged: patience.restart()

    data: [
        HoverHandler {
            id: hover
        },
        Timer {
            id: patience

            interval: root.shouldShow ? root.waitDuration : root.showDuration
            onTriggered: root.shouldShow ? root.show() : root.hide()
        },
        Instantiator {
            id: bubbles

            active: false

            KitPopup {
                id: popup

                // Another side than wanted, where there is no space for the bubble. It would cover
                // what it explains.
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

                    // A square on its corner: the half that sticks out is the arrow.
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
