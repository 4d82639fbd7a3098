import QtQuick

import Orvo.Ui

// A value that can be copied on phones: a tap opens a sheet. Use it through `CopiedFeedback`.
AppPopupMenu {
    id: root

    // A function that returns the text to copy.
    required property var value
    property list<QtObject> extraEntries

    readonly property MenuTextEntry copying: MenuTextEntry {
        text: qsTr("Copy")
        icon: IconAssets.copy
        action: () => Clipboard.copyText(root.value())
    }

    text: qsTr("Options")
    entries: [copying].concat(Array.from(extraEntries))

    Accessible.name: value()
}
