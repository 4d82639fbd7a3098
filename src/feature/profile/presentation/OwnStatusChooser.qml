pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick

import Orvo.Profile
import Orvo.Ui

// The signed-in user's status, with a menu to change it.
AppPopupMenu {
    id: root

    property StatusPickerCubit cubit: StatusPickerCubit {}
    property AiBotFlagCubit aiBot: AiBotFlagCubit {}

    property Instantiator choices: Instantiator {
        model: root.aiBot.choices

        MenuTextEntry {
            required property int modelData

            text: PresenceLooks.names[modelData]
            icon: PresenceLooks.icons[modelData]
            isIconColored: true
            isCurrent: modelData === root.cubit.state.status
            action: () => root.cubit.updateStatusChoice(modelData)
        }
    }

    text: qsTr("Your status")
    alignment: AppPopupMenu.BottomRight
    offset: Qt.point(-width, 8)
    entries: Array.from({
        length: choices.count
    }, (_, index) => choices.objectAt(index))

    Accessible.description: PresenceLooks.names[cubit.state.status]

    Row {
        spacing: 8

        PresenceStatusIcon {
            id: icon

            status: root.cubit.state.status
            size: 32
            Accessible.ignored: true

            SequentialAnimation on opacity {
                running: root.cubit.state.isChanging
                loops: Animation.Infinite
                onRunningChanged: {
                    if (!running)
                        icon.opacity = 1;
                }

                NumberAnimation {
                    to: 0.1
                    duration: 700
                }
                NumberAnimation {
                    to: 1
                    duration: 700
                }
            }
        }

        ExpandChevron {
            anchors.verticalCenter: parent.verticalCenter
            icon: IconAssets.chevron_down
            size: 20
            expanded: root.isOpen
            duration: 200
        }
    }
}
