import QtQuick

import Orvo.Ui

// A value that a tap offers to copy, on phones. `CopiedFeedback` does the same on desktops.
AppPopupMenu {
    id: root

    // Gives the text to copy.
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
