pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The participants and the controls of the call, side by side if there is space.
ColumnLayout {
    id: root

    required property OngoingCallBannerCubit call

    property CallTilesCubit people: CallTilesCubit {}

    GridLayout {
        columns: root.width < 600 ? 1 : 2
        rowSpacing: 16
        columnSpacing: 24
        Layout.topMargin: 16
        Layout.bottomMargin: columns === 1 ? 24 : 16
        Layout.alignment: Qt.AlignHCenter

        // Not a RowLayout, because Qt 6.4's layouts include items that have been removed already.
        Row {
            spacing: 8
            Layout.alignment: Qt.AlignHCenter

            Repeater {
                model: root.people.tiles

                CallAvatar {
                    id: avatar

                    required property participantTrack item

                    person: item

                    MutedMark {
                        anchors.right: parent.right
                        anchors.bottom: parent.bottom
                        anchors.margins: 4
                        visible: !avatar.item.isMicrophoneOn
                        iconSize: 16

                        background: Rectangle {
                            radius: width / 2
                            color: "#66f3f3f7"
                        }
                    }
                }
            }

            Rectangle {
                visible: root.people.hiddenCount > 0
                width: 48
                height: 48
                radius: 24
                border.color: "#e7e7eb"

                AppText {
                    anchors.centerIn: parent
                    text: "(+" + root.people.hiddenCount + ")"
                    style: AppTextStyles.regular14
                }
            }
        }

        MeetingBar {
            call: root.call
            zoomAction: () => AppNavigator.chatDialogRequested("videoConference", root.call.state.interlocutor, undefined)
            Layout.alignment: Qt.AlignHCenter
        }
    }
}
