pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Settings
import Orvo.Ui

// What the program stands on, and the licences of each package.
FocusScope {
    id: root

    property LicensesCubit cubit: LicensesCubit {}
    readonly property licensesState state: cubit.state
    readonly property bool isListShown: state.openPackage === ""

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
            onClosed: root.cubit.closeLicenses()
        }
    }
}
