pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// Asks which of the shared screens the call screen shows.
TitledDialog {
    id: root

    required property ScreenShareBannerCubit banner

    property ScreenPinCubit cubit: ScreenPinCubit {
        readonly property bool isOver: state.isOver

        onIsOverChanged: {
            if (isOver)
                AppNavigator.closeRequested(root);
        }
    }

    implicitWidth: 669
    title: qsTr("Select the screen you want to pin")
    titleDetail: "(" + cubit.state.count + ")"
    Component.onCompleted: cubit.start(banner.state.current.number)

    Rectangle {
        radius: 12
        color: AppTheme.greyBackground
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(344, screens.implicitHeight)

        ScrollArea {
            id: screens

            anchors.fill: parent
            padding: 8

            content: Grid {
                id: grid

                columns: width < 480 ? 2 : 3
                spacing: 8

                Repeater {
                    model: root.cubit.screens

                    PinnedScreenChoiceItem {
                        required property participantTrack item

                        screen: item
                        isSelected: item.number === root.cubit.state.selected
                        width: (grid.width + grid.spacing) / grid.columns - grid.spacing
                        height: width / 1.2
                        action: () => root.cubit.select(item.number)
                    }
                }
            }
        }
    }

    RowLayout {
        spacing: AppTheme.isMobilePlatform ? 16 : 32

        SecondaryButton {
            text: qsTr("Cancel")
            action: () => AppNavigator.closeRequested(root)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        PrimaryButton {
            text: qsTr("Select")
            action: root.cubit.state.selected === "" ? null : () => {
                root.banner.selectSharedScreen(root.cubit.state.selected);
                AppNavigator.closeRequested(root);
            }
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
