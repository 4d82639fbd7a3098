import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Organization
import Orvo.Profile
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The bar at the top: the organization on the left, the navigation on the right.
Item {
    id: root

    required property real panelWidth

    readonly property string path: AppRouter.state.pagePath
    readonly property bool isOrganizationPage: path.startsWith("/scheme-editor") || path.startsWith("/organization-info")

    property UnreadBadgeCubit unread: UnreadBadgeCubit {}

    implicitHeight: 48

    RowLayout {
        anchors.fill: parent
        spacing: 32

        OrganizationHeader {
            id: organization

            isOrganizationPage: root.isOrganizationPage
            onToggled: AppRouter.go(root.isOrganizationPage ? "/conversations" : "/scheme-editor")
            onLogoHeld: AppRouter.openDeveloperMenu()
            logoMenu: LogoMenu {
                onHeld: AppRouter.openDeveloperMenu()
            }
            Layout.preferredWidth: root.panelWidth
            Layout.maximumWidth: root.panelWidth
        }

        Item {
            id: navigation

            Layout.fillWidth: true
            Layout.fillHeight: true

            FadeSwitch {
                anchors.fill: parent
                isShown: root.isOrganizationPage

                NavigationRailLinks {
                    id: links

                    anchors.fill: parent
                    path: root.path
                    onOfferRequested: organization.cubit.openOffer()
                }
            }

            FadeSwitch {
                anchors.fill: parent
                isShown: !root.isOrganizationPage

                RowLayout {
                    id: destinations

                    anchors.fill: parent
                    spacing: 32

                    Item {
                        Layout.fillWidth: true
                    }

                    NavigationBarItem {
                        id: conversations

                        text: qsTr("Conversations")
                        selected: root.path === "/conversations" || root.path.includes("/chat/")
                        badge: root.unread.state > 0
                        action: () => AppRouter.go("/conversations")
                    }

                    Rectangle {
                        color: AppTheme.borderGrey
                        Layout.preferredWidth: 1
                        Layout.preferredHeight: 32
                    }

                    OwnStatusChooser {
                        id: ownStatus
                    }

                    UserMenu {
                        id: user

                        objectName: "userMenu"
                        room: trouble.sharedWidth - (trouble.isShown ? trouble.minWidth : 0)
                        onLocationRequested: location => AppRouter.go(location)
                    }
                }
            }

            // Centred in the space that the links leave free. In a narrow window its text has two
            // lines.
            TroubleNotice {
                id: trouble

                readonly property real minWidth: 170
                readonly property real sharedWidth: navigation.width - conversations.width - ownStatus.width - 1 - 4 * destinations.spacing
                readonly property real freeWidth: root.isOrganizationPage ? navigation.width - links.implicitWidth : sharedWidth - user.width

                anchors.verticalCenter: parent.verticalCenter
                x: (freeWidth - width) / 2
                width: Math.min(implicitWidth, freeWidth + destinations.spacing)
            }
        }
    }
}
