import QtQuick

import Orvo.Shell
import Orvo.Ui

// The window is dark and takes no input while a dialog for files waits for an answer. Where a click on
// the window can hide the dialog, it ends it.
DimmedOverlay {
    id: root

    property FilePickerActiveCubit cubit: FilePickerActiveCubit {}

    dimmed: cubit.state.isActive

    data: [
        Binding {
            target: root.content
            property: "enabled"
            value: !root.cubit.state.isActive
        },
        TapHandler {
            enabled: root.cubit.state.mayBeHidden
            onTapped: root.cubit.endDesktopDialog()
        },
        Shortcut {
            sequence: "Escape"
            enabled: root.cubit.state.mayBeHidden
            onActivated: root.cubit.endDesktopDialog()
        }
    ]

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
