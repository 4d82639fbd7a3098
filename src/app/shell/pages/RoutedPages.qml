pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Shell

// The open pages of one frame. The topmost page is visible; the pages below it keep their state.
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

            // Has no name, because screen readers use the page's heading.
            Item {
                anchors.fill: parent
                Accessible.role: Accessible.LayeredPane

                // Without it, Orca 48 says that the page has no items.
                Item {
                    visible: false
                    Accessible.role: Accessible.Canvas
                }

                RoutedView {
                    anchors.fill: parent
                    page: page.item
                    // Otherwise screen readers would treat the pane as the focused item and read
                    // all of it.
                    Accessible.ignored: true
                }
            }
        }
    }
}
