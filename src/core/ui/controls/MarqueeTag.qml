import QtQuick

import Orvo.Ui

// A chip in one line. What doesn't fit runs through under the pointer.
HoverBuilder {
    id: root

    property alias text: label.text

    horizontalPadding: 8
    verticalPadding: 4

    background: Rectangle {
        radius: 15
        color: AppTheme.greyBackground
    }

    MarqueeText {
        id: label

        style: AppTextStyles.regular12.withColor(AppTheme.chipText)
        running: root.hovered
    }
}
