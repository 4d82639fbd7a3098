pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// A person in a group. For administrators a click opens the person's data.
BoardTile {
    id: root

    control: button

    KitTapArea {
        id: button

        anchors.fill: parent
        horizontalPadding: 12
        text: root.item.name
        focusPolicy: Qt.ClickFocus // reached with the arrow keys
        action: root.isEditable ? () => AppNavigator.pushRequested("editOrganizationUserDialog", {
            personId: root.item.personId,
            isBlocked: root.item.isBlocked
        }) : null

        Accessible.description: {
            const parts = [root.item.groupPath];
            if (root.item.isBlocked)
                parts.unshift(qsTr("Account blocked"));
            return parts.join(", ");
        }

        background: Rectangle {
            radius: 12
            color: button.hovered ? AppTheme.greyBorder : AppTheme.greyBackground

            FocusFrame {
                anchors.fill: parent
                visible: button.visualFocus
                radius: parent.radius
                distance: 0
            }
        }

        contentItem: RowLayout {
            spacing: 16

            Item {
                implicitWidth: 24
                implicitHeight: 24

                UserAvatar {
                    anchors.centerIn: parent
                    size: UserAvatarSize.small
                    visible: !root.item.isBlocked && root.item.isNumberKnown
                    interlocutorId: root.item.qvNumber
                    Accessible.ignored: true
                }

                SkeletonBox {
                    anchors.centerIn: parent
                    width: 20
                    height: 20
                    radius: 10
                    visible: !root.item.isBlocked && !root.item.isNumberKnown
                }

                LazyView {
                    active: root.item.isBlocked
                    view: KitPopover {
                        waitDuration: 1000
                        offset: 8
                        popover: AppText {
                            style: AppTextStyles.regular12
                            text: qsTr("Account blocked")
                        }
                        enabled: root.isEditable

                        SvgIcon {
                            icon: IconAssets.status_ignored
                        }
                    }
                }
            }

            AppText {
                style: AppTextStyles.regular14
                text: root.item.name
                opacity: root.item.isBlocked ? 0.5 : 1
                maximumLineCount: 1
                elide: Text.ElideRight
                Layout.fillWidth: true
                Accessible.ignored: true
            }
        }
    }
}
