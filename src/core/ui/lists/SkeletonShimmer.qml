import QtQuick

import Orvo.Ui

// Lets a light band run down over placeholders.
ContentBox {
    id: root

    // Over the content, which is drawn in the colour that the band brightens.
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
