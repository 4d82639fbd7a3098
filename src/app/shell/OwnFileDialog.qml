import Qt.labs.platform as Platform
import QtQuick
import QtQuick.Dialogs

// For desktops without a dialog for files.
Item {
    id: root

    property string nameFilter // empty for all files; the dialog only heeds what it begins with

    signal answered(file: url) // empty when none was chosen

    FileDialog {
        visible: true
        acceptLabel: qsTr("Open")
        rejectLabel: qsTr("Cancel")
        nameFilters: [root.nameFilter || qsTr("All files (*)")]
        currentFolder: Platform.StandardPaths.writableLocation(Platform.StandardPaths.HomeLocation)
        onAccepted: root.answered(selectedFile)
        onRejected: root.answered("")
    }
}
