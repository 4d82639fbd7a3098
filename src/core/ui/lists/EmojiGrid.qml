pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A grid of emojis to choose from, with as many columns as fit.
GridView {
    id: root

    // Each emoji has the URL of its `picture` and a `name` for screen readers.
    property var emojis: []
    readonly property real gap: 8

    signal chosen(emoji: var)

    model: emojis
    cellWidth: Math.floor(width / Math.ceil(width / (40 + gap)))
    cellHeight: cellWidth
    boundsBehavior: Flickable.StopAtBounds
    activeFocusOnTab: true
    clip: true
    keyNavigationEnabled: true
    onCountChanged: currentIndex = 0 // newer versions of Qt lose it when a search removes emojis

    Keys.onPressed: event => {
        event.accepted = event.key === Qt.Key_Home || event.key === Qt.Key_End;
        if (event.accepted)
            currentIndex = event.key === Qt.Key_Home ? 0 : count - 1;
    }

    AppScrollBar.vertical: AppScrollBar {
        style: AppTheme.smallScrollbar
    }

    delegate: KitTapArea {
        id: cell

        required property var modelData
        required property int index

        width: root.cellWidth - root.gap
        height: width
        text: modelData.name
        focusPolicy: Qt.NoFocus // arrow keys move between the emojis
        action: () => {
            root.currentIndex = index;
            root.chosen(modelData);
        }

        Accessible.role: Accessible.ListItem

        contentItem: Image {
            source: cell.modelData.picture
            sourceSize.width: 40
            sourceSize.height: 40
            asynchronous: true
        }
        background: FocusFrame {
            visible: cell.activeFocus
            distance: 0
        }
    }
}
