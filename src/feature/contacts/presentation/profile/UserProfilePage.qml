pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Another person's full profile.
FocusScope {
    id: root

    required property interlocutor interlocutor

    property UserProfileCubit cubit: UserProfileCubit {}
    property ContactRelationCubit relation: ContactRelationCubit {
        onAdditionFailed: root.cubit.fail()
    }
    property UserStatusCubit presence: UserStatusCubit {}

    function start() {
        cubit.start(interlocutor);
    }

    Component.onCompleted: {
        start();
        relation.setInterlocutor(interlocutor);
        presence.watchInterlocutorStatus(interlocutor.id, false);
    }

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        RowLayout {
            spacing: 16
            Layout.leftMargin: 24
            Layout.topMargin: 16
            Layout.rightMargin: 24

            KitBackButton {}

            Item {
                implicitHeight: 32 // the height of the buttons, which may be hidden
                Layout.fillWidth: true
            }

            MicroButton {
                visible: root.cubit.state.isWalletActive && !root.cubit.state.hasFailed
                text: qsTr("QVwallet")
                colors: AppTheme.microButtons.violet
                action: () => AppNavigator.pushRequested("qvWallet", {
                    userId: root.interlocutor.id
                })
            }

            LazyView {
                active: !root.cubit.state.hasFailed
                visible: implicitWidth > 0
                view: ContactRelationButton {
                    cubit: root.relation
                }
            }
        }

        RowLayout {
            visible: !root.cubit.state.hasFailed
            spacing: 16
            Layout.margins: 24
            Layout.topMargin: 16

            AvatarWithStatus {
                interlocutorId: root.interlocutor.id
                status: root.presence.state.status
            }

            ColumnLayout {
                spacing: 4

                ChangingText {
                    style: AppTextStyles.bold20
                    text: root.cubit.state.displayName
                    maximumLineCount: 2
                    Accessible.role: Accessible.Heading
                    Layout.fillWidth: true
                }

                ShortenedText {
                    visible: text !== ""
                    style: AppTextStyles.regular14
                    color: AppTheme.darkGrey
                    whole: root.presence.state.description
                    maximumLineCount: 8
                    Layout.fillWidth: true
                }
            }
        }

        FadingDivider {
            visible: !root.cubit.state.hasFailed
            Layout.fillWidth: true
        }

        ScrollArea {
            visible: !root.cubit.state.hasFailed
            padding: 24
            Layout.fillWidth: true
            Layout.fillHeight: true

            content: ContactCard {
                cubit: root.cubit
                canUnfriend: root.relation.state.canUnfriend
            }
        }

        Item {
            visible: root.cubit.state.hasFailed
            Layout.fillWidth: true
            Layout.fillHeight: true

            ErrorView {
                anchors.centerIn: parent
                refresh: () => root.start()
            }
        }
    }
}
