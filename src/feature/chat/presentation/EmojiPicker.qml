import QtQuick

import Orvo.Chat
import Orvo.Ui

// A search field, the recently used emoticons and, below them, all emoticons.
FocusScope {
    id: root

    property EmojiPickerCubit cubit: EmojiPickerCubit {}

    signal chosen(code: string)

    function choose(emoji: emojiEntry) {
        cubit.select(emoji.name);
        chosen(emoji.name);
    }

    component Heading: AppText {
        leftPadding: 8
        topPadding: 8
        bottomPadding: 8
        style: AppTextStyles.bold12
        color: AppTheme.greyText
    }

    SearchField {
        id: field

        anchors.left: parent.left
        anchors.right: parent.right
        anchors.top: parent.top
        anchors.margins: 8
        focus: !AppTheme.isMobilePlatform // on phones the focus would open the on-screen keyboard
        hint: qsTr("Search emojis")
        onEdited: text => root.cubit.search(text)
        onCleared: root.cubit.search("")
        KeyNavigation.down: recentGrid
    }

    Item {
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.top: field.bottom
        anchors.bottom: parent.bottom
        anchors.margins: 8
        anchors.rightMargin: 0 // each emoticon includes a gap on its right
        clip: true

        // Scrolls together with the grid of all emoticons.
        Column {
            id: recentSection

            y: -allGrid.contentY - height
            z: 1
            width: parent.width
            visible: root.cubit.state.hasRecent && !root.cubit.state.isSearching

            Heading {
                text: qsTr("Recently used")
            }
            EmojiGrid {
                id: recentGrid

                width: parent.width
                height: contentHeight
                interactive: false
                emojis: root.cubit.recent
                onChosen: emoji => root.choose(emoji)
                KeyNavigation.down: allGrid
                KeyNavigation.priority: KeyNavigation.AfterItem
                onActiveFocusChanged: {
                    if (activeFocus)
                        allGrid.contentY = -allGrid.topMargin;
                }
            }
            Heading {
                text: qsTr("All")
            }
        }

        EmojiGrid {
            id: allGrid

            anchors.fill: parent
            emojis: root.cubit.emojis
            onChosen: emoji => root.choose(emoji)
            KeyNavigation.priority: KeyNavigation.AfterItem

            topMargin: recentSection.visible ? recentSection.height : 0
            onTopMarginChanged: contentY = -topMargin
        }
    }
}
