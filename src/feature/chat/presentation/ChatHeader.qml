import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Whose chat this is.
RowLayout {
    id: root

    required property string interlocutorId
    required property bool isConference

    spacing: 12

    KitBackIconButton {
        Layout.leftMargin: 16
    }

    UserAvatar {
        id: avatar

        size: UserAvatarSize.big
        interlocutorId: root.interlocutorId
        isConference: root.isConference
        Layout.topMargin: 12
        Layout.bottomMargin: 12
    }

    AppText {
        text: avatar.displayName
        style: AppTextStyles.bold16
        elide: Text.ElideRight
        Layout.fillWidth: true
        Layout.rightMargin: 16
        Accessible.role: Accessible.Heading
    }
}
