import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// The user's organization, at the left end of the main navigation.
RowLayout {
    id: root

    property OrganizationHeaderCubit cubit: OrganizationHeaderCubit {}
    required property bool isOrganizationPage
    property Component logoMenu // shown over the logo for an administrator

    signal toggled
    signal logoHeld

    spacing: 16

    HoverHandler {
        id: pointer
    }

    LongPressArea {
        action: () => root.logoHeld()
        Layout.leftMargin: 12

        OrganizationLogoAvatar {
            address: root.cubit.state.logoUrl

            LazyView {
                anchors.fill: parent
                view: root.cubit.state.isAdmin ? root.logoMenu : null
            }
        }
    }

    AdminOptionsMenu {
        organizationName: root.cubit.state.organizationName
        isAdmin: root.cubit.state.isAdmin
        isOrganizationPage: root.isOrganizationPage
        isHeaderHovered: pointer.hovered
        onToggled: root.toggled()
        Layout.fillWidth: true
        Layout.maximumWidth: implicitWidth
    }

    Item {
        Layout.fillWidth: true
    }
}
