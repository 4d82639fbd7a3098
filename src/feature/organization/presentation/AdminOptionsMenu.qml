import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Shows the organization's name. A click closes the organization's pages, or opens them if the user
// is an administrator.
KitTapArea {
    id: root

    required property string organizationName
    required property bool isAdmin
    required property bool isOrganizationPage
    required property bool isHeaderHovered

    signal toggled

    text: isAdmin ? qsTr("Admin options") : organizationName
    action: isAdmin || isOrganizationPage ? () => toggled() : null

    FontMetrics {
        id: captionMetrics

        font: caption.font
    }

    contentItem: RowLayout {
        spacing: 8

        MarqueeText {
            text: root.organizationName
            running: root.isHeaderHovered
            style: AppTextStyles.semiBold14
            Layout.fillWidth: true
            Layout.minimumWidth: Math.min(implicitWidth, root.width / 2)
            Layout.maximumWidth: implicitWidth
        }

        ExpandChevron {
            visible: root.isAdmin
            icon: IconAssets.chevron_down
            expanded: root.isOrganizationPage
            duration: 300
        }

        FadeSwitch {
            isShown: root.isAdmin && root.isOrganizationPage
            implicitWidth: caption.implicitWidth
            implicitHeight: caption.implicitHeight
            Layout.fillWidth: true
            // Leaves space for the longest word, so that the company's name is shortened first.
            Layout.minimumWidth: Math.ceil(Math.max(...caption.text.split(" ").map(word => captionMetrics.advanceWidth(word))))

            AppText {
                id: caption

                width: parent.width
                text: qsTr("Admin options")
                style: AppTextStyles.regular12
                maximumLineCount: 2
                elide: Text.ElideRight
                wrapMode: Text.Wrap
                Accessible.ignored: true
            }
        }
    }
}
