pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Gallery
import Orvo.Ui

// Links to pages and information for developers and testers. The texts aren't translated.
ScrollArea {
    id: root

    property DevMenuCubit cubit: DevMenuCubit {}

    component Entry: SecondaryButton {
        Layout.fillWidth: true
    }

    content: ColumnLayout {
        spacing: 24

        AppText {
            style: AppTextStyles.bold26
            text: "Dev menu"
            Accessible.role: Accessible.Heading
            Layout.topMargin: 32
            Layout.leftMargin: 128
        }

        ColumnLayout {
            spacing: 24
            Layout.leftMargin: 128
            Layout.rightMargin: 128

            Entry {
                text: "Design system page"
                action: () => AppNavigator.goRequested("/design-system", undefined)
            }
            Entry {
                text: "Scheme editor page"
                action: () => AppNavigator.goRequested("/scheme-editor", undefined)
            }
            Entry {
                text: "Get scheme templates (admin)"
                action: () => root.cubit.logSchemeTemplates()
            }
            Entry {
                text: "Organization scheme choice page"
                action: () => AppNavigator.goRequested("/scheme-choice", undefined)
            }
            Entry {
                text: "Copy access token"
                action: () => Clipboard.copyText(root.cubit.accessToken())
            }
            Entry {
                text: "Compression test"
                action: () => AppNavigator.goRequested("/compression-test", undefined)
            }
        }

        AppText {
            style: AppTextStyles.regular14
            text: "UserAgent: " + (root.cubit.state.userAgent || "Loading User Agent…") + "\nDevice id: " + (root.cubit.state.deviceId || "Loading Device ID…") + "\nVersion: " + root.cubit.state.version
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            Layout.fillWidth: true
            Layout.bottomMargin: 32
        }
    }
}
