import QtQuick

import Orvo.Shell
import Orvo.Ui

// The window is dark and takes no input while a dialog of the system waits for an answer.
DimmedOverlay {
    property FilePickerActiveCubit cubit: FilePickerActiveCubit {}

    dimmed: cubit.state
    enabled: !cubit.state
}
