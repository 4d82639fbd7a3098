import QtQuick

import Orvo.Ui

// A chip with one line of text. A text that is too long scrolls on hover.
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
