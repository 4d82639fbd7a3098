import QtQuick

import Orvo.Ui

// Moves a light band down over placeholders.
ContentBox {
    id: root

    data: Item {
        anchors.fill: parent
        z: 1
        clip: true

        Rectangle {
            id: band

            width: parent.width
            height: parent.height

            gradient: Gradient {
                GradientStop {
                    position: 0.3
                    color: "transparent"
                }
                GradientStop {
                    position: 0.5
                    color: AppTheme.skeleton.highlightColor
                }
                GradientStop {
                    position: 0.7
                    color: "transparent"
                }
            }

            NumberAnimation on y {
                running: root.visible
                from: -root.height
                to: root.height
                duration: 3000
                loops: Animation.Infinite
            }
        }
    }
}
