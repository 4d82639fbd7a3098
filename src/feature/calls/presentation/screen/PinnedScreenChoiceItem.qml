import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// A shared screen and the participant who shares it.
KitTapArea {
    id: root

    required property participantTrack screen
    required property bool isSelected

    text: screen.name
    padding: 8
    Accessible.role: Accessible.RadioButton
    Accessible.checkable: true
    Accessible.checked: isSelected

    contentItem: ColumnLayout {
        spacing: 8

        CallPicture {
            track: root.screen.videoTrack
            Layout.fillWidth: true
            Layout.fillHeight: true
        }

        RowLayout {
            spacing: 8

            CallAvatar {
                person: root.screen
                size: UserAvatarSize.medium
                Accessible.ignored: true
            }

            AppText {
                text: root.screen.name
                style: AppTextStyles.regular14
                maximumLineCount: 1
                elide: Text.ElideRight
                Layout.fillWidth: true
                Accessible.ignored: true
            }
        }
    }

    background: Rectangle {
        radius: 12
        color: root.isSelected ? AppTheme.brandYellow : "transparent"
        border.width: root.isTouched ? 2 : 0
        border.color: AppTheme.brandYellow

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }
}
