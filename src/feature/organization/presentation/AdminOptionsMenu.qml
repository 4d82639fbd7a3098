import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The organization's name. For its administrator it leads to the organization's pages and back.
Item {
    id: root

    required property string organizationName
    required property bool isAdmin
    required property bool isOrganizationPage

    signal toggled

    implicitHeight: 48

    AppText {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width
        visible: !root.isAdmin
        text: root.organizationName
        style: AppTextStyles.semiBold14
        elide: Text.ElideRight
    }
}
