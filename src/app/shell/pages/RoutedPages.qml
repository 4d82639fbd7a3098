pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Shell

// The open pages of one frame. The one on top is seen; those below it stay as they were left.
FocusScope {
    id: root

    required property var pages

    Repeater {
        model: root.pages

        PageTransition {
            id: page

            required property var item

            width: root.width
            height: root.height
            isShown: item.isShown
            isFading: item.isFading

            // Its heading is its name.
            Item {
                anchors.fill: parent
                Accessible.role: Accessible.LayeredPane

                RoutedView {
                    anchors.fill: parent
                    page: page.item
                    // Or the pane would count as what has the keyboard, and all of it would be read.
                    Accessible.ignored: true
                }
            }
        }
    }
}
