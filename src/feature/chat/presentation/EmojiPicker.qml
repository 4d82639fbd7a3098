import QtQuick

import Orvo.Chat
import Orvo.Ui

// All emoticons, after those that were chosen last, and a search.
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
        focus: true
        hint: qsTr("Search emojis")
        onEdited: text => root.cubit.search(text)
        onCleared: root.cubit.search("")
        Keys.onDownPressed: all.forceActiveFocus(Qt.TabFocusReason)
    }

    EmojiGrid {
        id: all

        anchors.left: parent.left
        anchors.right: parent.right
        anchors.top: field.bottom
        anchors.bottom: parent.bottom
        anchors.margins: 8
        emojis: root.cubit.emojis
        onChosen: emoji => root.choose(emoji)

        topMargin: recent.visible ? recent.height : 0
        onTopMarginChanged: contentY = -topMargin
    }

    // Scrolls with the others.
    Column {
        id: recent

        parent: all.contentItem
        y: -height
        width: all.width
        visible: root.cubit.state.hasRecent && !root.cubit.state.isSearching

        Heading {
            text: qsTr("Recently used")
        }
        EmojiGrid {
            width: parent.width
            height: contentHeight
            interactive: false
            emojis: root.cubit.recent
            onChosen: emoji => root.choose(emoji)
        }
        Heading {
            text: qsTr("All")
        }
    }
}
