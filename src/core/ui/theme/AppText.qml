import QtQuick

import Orvo.Ui

// Shows a text as it is, also to screen readers: markup in it is never interpreted.
Text {
    id: root

    property textStyle style: AppTextStyles.bold20

    font: style.font
    color: style.color
    lineHeightMode: Text.FixedHeight
    lineHeight: style.lineHeight
    topPadding: style.halfLeading
    bottomPadding: -style.halfLeading
    textFormat: Text.PlainText

    Accessible.role: Accessible.StaticText
    Accessible.name: text
}
