pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Explains its content in a bubble beside it, while the pointer or the keyboard is there. Code can
// show and hide the bubble too.
ContentBox {
    id: root

    enum Direction { Left, Right, Down }

    property int direction: KitPopover.Right
    property real offset: 0 // between the content and the arrow
    property real arrowLength: 12
    property int waitDuration: 0
    property int showDuration: 100 // after the pointer has left
    property Component popover: null

    readonly property bool isWanted: hover.hovered || (content?.visualFocus ?? false)

    // Created when first shown.
    readonly property T.Popup bubble: bubbles.object as T.Popup

    function show() {
        bubbles.active = true;
        bubble.open();
    }
    function hide() {
        bubble?.close();
    }

    onIsWantedChanged: patience.restart()

    data: [
        HoverHandler {
            id: hover
        },
        Timer {
            id: patience

            interval: root.isWanted ? root.waitDuration : root.showDuration
            onTriggered: root.isWanted ? root.show() : root.hide()
        },
        Instantiator {
            id: bubbles

            active: false

            KitPopup {
                id: popup

                // The other side than wanted, where there is no room for the bubble.
                property int side: root.direction
                readonly property bool isBeside: side !== KitPopover.Down
                readonly property real distance: root.offset + root.arrowLength

                onAboutToShow: {
                    const needed = width + distance + margins;
                    const left = root.mapToItem(null, 0, 0).x;
                    const right = root.Window.width - left - root.width;
                    side = root.direction;
                    if (side === KitPopover.Left && left < needed && right > left)
                        side = KitPopover.Right;
                    else if (side === KitPopover.Right && right < needed && left > right)
                        side = KitPopover.Left;
                }

                parent: root
                x: {
                    if (!isBeside)
                        return (root.width - width) / 2;
                    return side === KitPopover.Left ? -width - distance : root.width + distance;
                }
                y: isBeside ? (root.height - height) / 2 : root.height + distance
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
                        readonly property real edge: popup.side === KitPopover.Left ? parent.width : 0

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
