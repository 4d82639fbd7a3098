import QtQuick

import Orvo.Ui

// Shows a text without interpreting markup, also to screen readers. With an empty `style` it looks
// like the text around it.
Text {
    property textStyle style: AppTextStyles.bold20

    font: style.font
    color: style.color.valid ? style.color : palette.windowText
    lineHeightMode: style.empty ? Text.ProportionalHeight : Text.FixedHeight
    lineHeight: style.empty ? 1 : style.lineHeight
    topPadding: style.halfLeading
    bottomPadding: -style.halfLeading
    textFormat: Text.PlainText

    Accessible.role: Accessible.StaticText
    Accessible.name: text
}
