import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The contact tree on a phone, with buttons that add and search contacts.
PageHeader {
    id: root

    property ContactsViewCubit cubit: ContactsViewCubit {}

    flickable: tree

    header: ContentBox {
        horizontalPadding: 24
        bottomPadding: 12

        InvitationsBanner {
            RowLayout {
                spacing: 4

                SvgIcon {
                    icon: IconAssets.contacts
                }

                AppText {
                    text: qsTr("Contacts")
                    style: AppTextStyles.semiBold16
                    elide: Text.ElideRight
                    Accessible.role: Accessible.Heading
                    Layout.fillWidth: true
                    Layout.leftMargin: 8
                }

                CircleIconButton {
                    diameter: 32
                    iconSize: 16
                    icon: IconAssets.add_small
                    text: qsTr("Add contact")
                    action: () => AppNavigator.pushRequested("addContactDialog", undefined)
                    Layout.margins: 8
                }

                CircleIconButton {
                    diameter: 32
                    iconSize: 18
                    icon: IconAssets.group_message
                    text: qsTr("New Group Chat")
                    action: () => AppNavigator.pushRequested("newChatGroup", undefined)
                    Layout.margins: 8
                }

                TapTargetIconButton {
                    icon: IconAssets.search
                    text: qsTr("Search Contact")
                    tint: AppTheme.greyText
                    action: () => AppNavigator.pushRequested("contactsSearch", undefined)
                    Layout.rightMargin: -padding // aligns the icon with the page's margin
                }
            }
        }
    }

    Item {
        ContactTreeList {
            id: tree

            anchors.fill: parent
            anchors.leftMargin: 12
            focus: true
            cubit: root.cubit
        }
    }
}
