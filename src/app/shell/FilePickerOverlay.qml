import QtQuick

import Orvo.Shell
import Orvo.Ui

// Darkens and disables the window while a file dialog is open. If the dialog may be hidden behind
// the window, a click on the window closes it.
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
        },
        // Loaded only when needed, because it is slow and most desktops have their own dialog.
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
    ]
}
