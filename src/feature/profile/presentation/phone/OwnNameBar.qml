import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The signed-in user's picture and a text. Child items are placed at the end.
RowLayout {
    id: root

    required property UserMenuCubit user
    required property string text

    spacing: 0

    UserAvatar {
        interlocutorId: root.user.state.userId
        size: UserAvatarSize.medium
        Accessible.ignored: true
    }

    AppText {
        style: AppTextStyles.regular18
        text: root.text
        maximumLineCount: 1
        elide: Text.ElideRight
        Layout.fillWidth: true
        Layout.leftMargin: 12
        Layout.rightMargin: 20
    }
}
