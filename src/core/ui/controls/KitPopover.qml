pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Explains its anchor in a bubble beside it, while the pointer or the keyboard is there. Code can
// show and hide it too.
ContentBox {
    id: root

    enum Direction { Left, Right, Down }

    property int direction: KitPopover.Right
    property real offset: 0 // between anchor and arrow
    property real arrowLength: 12
    property int waitDuration: 0
    property int showDuration: 100 // after the pointer has left
    required property Component popover

    readonly property bool isWanted: hovered || (contentItem?.visualFocus ?? false)

    function show() {
        bubble.active = true;
    }
    function hide() {
        bubble.item?.close();
    }

    hoverEnabled: true

    data: [
        Timer {
            interval: root.isWanted ? root.waitDuration : root.showDuration
            running: root.isWanted !== bubble.active
            onTriggered: root.isWanted ? root.show() : root.hide()
        },
        Loader {
            id: bubble

            active: false

            sourceComponent: T.Popup {
                id: popup

                readonly property bool isBeside: root.direction !== KitPopover.Down
                readonly property real distance: root.offset + root.arrowLength

                parent: root
                x: {
                    if (root.direction === KitPopover.Left)
                        return -width - distance;
                    return isBeside ? root.width + distance : (root.width - width) / 2;
                }
                y: isBeside ? (root.height - height) / 2 : root.height + distance
                implicitWidth: Math.max(30, implicitContentWidth + leftPadding + rightPadding)
                implicitHeight: implicitContentHeight + topPadding + bottomPadding
                padding: 12
                margins: 8
                visible: true
                closePolicy: T.Popup.CloseOnEscape
                onClosed: bubble.active = false

                contentItem: Loader {
                    sourceComponent: root.popover
                }

                background: Item {
                    BoxShadow {
                        anchors.fill: parent
                        radius: 4
                        shadow: AppTheme.smallShadowUp
                    }

                    // A square on its corner: the half that sticks out is the arrow.
                    Rectangle {
                        readonly property point tip: popup.isBeside
                            ? Qt.point(root.direction === KitPopover.Left ? parent.width : 0,
                                root.height / 2 - popup.y)
                            : Qt.point(root.width / 2 - popup.x, 0)

                        x: tip.x - width / 2
                        y: tip.y - height / 2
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
                        easing.type: Easing.InOutQuad
                    }
                }
                exit: Transition {
                    NumberAnimation {
                        property: "opacity"
                        to: 0
                        duration: 75
                        easing.type: Easing.InOutQuad
                    }
                }
            }
        }
    ]
}
