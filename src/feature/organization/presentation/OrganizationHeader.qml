import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Whose company this is, at the left end of the main navigation.
RowLayout {
    id: root

    property OrganizationHeaderCubit cubit: OrganizationHeaderCubit {}
    required property bool isOrganizationPage

    signal toggled

    spacing: 16
    Component.onCompleted: cubit.start()

    OrganizationLogoAvatar {
        address: root.cubit.state.logoUrl
        Layout.leftMargin: 12
    }

    AdminOptionsMenu {
        organizationName: root.cubit.state.organizationName
        isAdmin: root.cubit.state.isAdmin
        isOrganizationPage: root.isOrganizationPage
        onToggled: root.toggled()
        Layout.fillWidth: true
    }
}
