import QtQuick

import Orvo.Shell
import Orvo.Ui

// The window is dark and takes no input while a dialog for files waits for an answer.
DimmedOverlay {
    id: root

    property FilePickerActiveCubit cubit: FilePickerActiveCubit {}

    dimmed: cubit.state.isActive
    enabled: !cubit.state.isActive

    // Loaded when it is needed: it takes its time, and most desktops have a dialog of their own.
    Loader {
        id: ownDialog

        readonly property bool isNeeded: root.cubit.state.needsOwnDialog

        onIsNeededChanged: setSource(isNeeded ? "OwnFileDialog.qml" : "", {
            nameFilter: root.cubit.state.nameFilter
        })

        Connections {
            target: ownDialog.item

            function onAnswered(file) {
                root.cubit.answerOwnDialog(file);
            }
        }
    }
}
