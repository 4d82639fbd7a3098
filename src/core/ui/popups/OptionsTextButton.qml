import QtQuick

import Orvo.Ui

// A text entry of a popup menu.
OptionsEntryButton {
    id: root

    topPadding: isFirst ? 16 : 12
    bottomPadding: isLast ? 16 : 12

    InheritedColorText {
        style: root.style.textStyle
        text: root.text
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        Accessible.ignored: true
    }
}
