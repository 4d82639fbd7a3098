pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The call that the user is in.
FocusScope {
    id: root

    required property var interlocutor

    property MeetingCubit cubit: MeetingCubit {}
    readonly property bool isOver: visible && !cubit.state.isActive
    // Another call may have taken the place of the one that the page was opened for.
    readonly property var shown: cubit.state.isActive ? cubit.state.interlocutor : interlocutor

    onIsOverChanged: {
        if (isOver)
            AppNavigator.goRequested("/conversations/chat/" + interlocutor.id + "/" + (interlocutor.isConference ? 2 : 1), undefined);
    }

    ColumnLayout {
        anchors.fill: parent
        anchors.margins: 16
        spacing: 16

        RowLayout {
            spacing: 8

            AppText {
                readonly property UserAvatarCubit names: UserAvatarCubit {
                    readonly property var source: root.shown

                    onSourceChanged: loadInterlocutorAvatar(source.id, source.isConference)
                }

                text: names.state.displayName || root.shown.id
                style: AppTextStyles.bold16
                maximumLineCount: 1
                elide: Text.ElideRight
                Layout.fillWidth: true
                Layout.maximumWidth: Math.ceil(implicitWidth)
                Accessible.role: Accessible.Heading
            }

            AppText {
                text: "(" + people.count + ")"
                style: AppTextStyles.regular16.withColor(AppTheme.darkGrey)
            }
        }

        Item {
            id: grid

            readonly property int columns: Math.ceil(Math.sqrt(people.count))
            readonly property int rows: Math.ceil(people.count / columns)
            readonly property real gap: 8

            clip: true
            Layout.fillWidth: true
            Layout.fillHeight: true

            Repeater {
                id: people

                model: root.cubit.people

                ParticipantTile {
                    required property var item
                    required property int index

                    person: item
                    width: (grid.width + grid.gap) / grid.columns - grid.gap
                    height: (grid.height + grid.gap) / grid.rows - grid.gap
                    x: index % grid.columns * (width + grid.gap)
                    y: Math.floor(index / grid.columns) * (height + grid.gap)
                }
            }
        }

        InlineErrorMessage {
            visible: controls.cubit.state.hasFailed
            text: qsTr("Something went wrong, try again.")
            Layout.alignment: Qt.AlignHCenter
        }

        RowLayout {
            spacing: 24
            Layout.alignment: Qt.AlignHCenter

            CallControlBar {
                id: controls
            }

            CallToggleButton {
                focus: true
                text: qsTr("Hang up")
                isStart: false
                action: () => root.cubit.leaveMeeting()
            }
        }
    }
}
