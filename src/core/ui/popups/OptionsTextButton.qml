import QtQuick

import Orvo.Ui

// An entry of a popup menu with a text.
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
