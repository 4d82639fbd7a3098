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

            RoutedView {
                anchors.fill: parent
                page: page.item
            }
        }
    }
}
