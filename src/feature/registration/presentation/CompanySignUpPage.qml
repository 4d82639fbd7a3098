import QtQuick

import Orvo.Registration
import Orvo.Ui

// A company registers in three steps: a form and two codes.
PageScaffold {
    id: root

    property CompanySignUpFlowCubit flow: CompanySignUpFlowCubit {
        onEffect: attempt => AppNavigator.goRequested("/sign-in", { attempt }) // qmllint disable
    }
    readonly property int step: flow.state.step

    mode: PageHeader.AlwaysShadow

    header: PublicPageHeader {
        mode: PublicPageHeader.AlreadyHaveAccount
    }

    Item {
        id: columns

        readonly property real sideMargin: Math.max(24, (width - 1600) / 2) // as in the header

        UnsavedChanges {
            present: root.flow.state.hasChanges
        }

        Column {
            id: overview

            x: columns.sideMargin
            y: 48
            width: (columns.width - 2 * columns.sideMargin) / 3
            spacing: 48

            StepperList {
                width: parent.width
                currentStep: root.step
                labels: [qsTr("Fill out the form and start business communication"), qsTr("Verify phone number"), qsTr("Verify email address")]
            }

            SvgIcon {
                visible: root.step > 1
                icon: IconAssets.signup_advert
                iconWidth: Math.min(360, parent.width)
                size: iconWidth * 8 / 9
            }
        }

        SignUpSteps {
            anchors.left: overview.right
            anchors.right: parent.right
            height: parent.height
            focus: true
            flow: root.flow
            rightMargin: columns.sideMargin
        }
    }
}
