import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// One status that the signed-in user can choose.
TappableSurface {
    id: root

    required property int status // a PresenceStatus
    property bool isCurrent: false
    property alias dividerShown: divider.shown

    verticalPadding: 12
    text: PresenceLooks.names[status]

    Accessible.role: Accessible.RadioButton
    Accessible.checked: isCurrent

    contentItem: RowLayout {
        spacing: 16

        PresenceStatusIcon {
            status: root.status
            Accessible.ignored: true
        }

        AppText {
            style: AppTextStyles.regular16
            text: root.text
            elide: Text.ElideRight
            Layout.fillWidth: true
            Accessible.ignored: true
        }

        SvgIcon {
            visible: root.isCurrent
            icon: IconAssets.tick_big
        }
    }

    FadingDivider {
        id: divider

        anchors.bottom: parent.bottom
        width: parent.width
    }
}
