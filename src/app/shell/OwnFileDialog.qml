import Qt.labs.platform as Platform
import QtQuick
import QtQuick.Dialogs

// For desktops without a dialog for files.
Item {
    id: root

    property string nameFilter // empty for all files

    signal answered(file: url) // empty when none was chosen

    FileDialog {
        Component.onCompleted: Qt.callLater(open) // with its filter, which it doesn't change later
        acceptLabel: qsTr("Open")
        rejectLabel: qsTr("Cancel")
        nameFilters: [root.nameFilter || qsTr("All files (*)")]
        currentFolder: Platform.StandardPaths.writableLocation(Platform.StandardPaths.HomeLocation)
        onAccepted: root.answered(selectedFile)
        onRejected: root.answered("")
    }
}
