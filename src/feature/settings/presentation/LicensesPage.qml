pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// The packages that the program uses, and the licences of each package.
FocusScope {
    id: root

    property LicensesCubit cubit: LicensesCubit {}
    readonly property licensesState state: cubit.state
    readonly property bool isListShown: state.openPackage === ""

    property Component listHead: ContentBox {
        horizontalPadding: 24
        topPadding: 20 // in line with the back buttons of other pages

        ColumnLayout {
            spacing: 24

            KitBackButton {
                text: qsTr("Back to Settings")
            }

            AppText {
                style: AppTextStyles.bold20
                text: qsTr("Used Licenses")
                Accessible.role: Accessible.Heading
            }
        }
    }
    property Component textsHead: ContentBox {
        horizontalPadding: 24
        topPadding: 20 // in line with the back buttons of other pages

        KitBackButton {
            text: qsTr("Back to Used Licenses")
            action: () => root.cubit.closeLicenses()
        }
    }

    onIsListShownChanged: {
        if (isListShown && texts.activeFocus)
            list.forceActiveFocus(Qt.OtherFocusReason);
        else if (!isListShown && list.activeFocus)
            texts.forceActiveFocus(Qt.OtherFocusReason);
    }

    PageLoader {
        anchors.centerIn: parent
        visible: !root.state.isLoaded
    }

    FadeSwitch {
        anchors.fill: parent
        isShown: root.state.isLoaded && root.isListShown

        LicensePackageList {
            id: list

            anchors.fill: parent
            focus: true
            packages: root.cubit.packages
            head: root.listHead
            onOpened: name => root.cubit.openLicenses(name)
        }
    }

    FadeSwitch {
        anchors.fill: parent
        isShown: !root.isListShown

        LicenseTexts {
            id: texts

            anchors.fill: parent
            packageName: root.state.openPackage
            paragraphs: root.cubit.paragraphs
            head: root.textsHead
            onClosed: root.cubit.closeLicenses()
        }
    }
}
