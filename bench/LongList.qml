import QtQuick

import Orvo.Ui

// A list whose rows look like the rows of the conversation list.
ListView {
    id: root

    width: 400
    height: 720
    reuseItems: true

    delegate: ConversationTileLayout {
        id: tile

        required property var item

        width: root.width
        leading: ClippedPicture {
            size: UserAvatarSize.medium
            displayName: tile.item.name
        }
        title: AppText {
            style: AppTextStyles.bold16
            text: tile.item.name
            elide: Text.ElideRight
        }
        trailing: LiveDateLabel {
            date: tile.item.time
        }
        subtitle: AppText {
            style: AppTextStyles.regular12
            text: tile.item.message
            elide: Text.ElideRight
        }
    }
}
