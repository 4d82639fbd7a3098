pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Profile
import Orvo.Ui

// Lets the signed-in user choose a status.
DialogPopup {
    id: root

    required property StatusPickerCubit cubit
    property AiBotFlagCubit aiBot: AiBotFlagCubit {}

    parent: T.Overlay.overlay

    contentItem: LazyView {
        active: root.visible
        view: TitledDialog {
            title: qsTr("Your status")
            closeAction: () => root.close()

            // A layout would keep the space of a removed choice.
            Column {
                id: column

                Layout.fillWidth: true

                Repeater {
                    id: choices

                    model: root.aiBot.choices

                    StatusChoice {
                        required property int modelData
                        required property int index

                        width: column.width
                        status: modelData
                        isCurrent: root.cubit.state.reported === modelData
                        dividerShown: index + 1 < choices.count
                        action: root.cubit.state.isChanging ? null : () => {
                            root.cubit.updateStatusChoice(modelData);
                            root.close();
                        }
                    }
                }
            }
        }
    }
}
