import Qt.labs.platform as Platform
import QtQuick
import QtQuick.Dialogs

// The file dialog for desktops without their own.
Item {
    id: root

    property string nameFilter // empty: all files; the dialog ignores later changes

    signal answered(file: url) // empty if no file was chosen

    FileDialog {
        visible: true
        title: qsTr("Choose a file")
        acceptLabel: qsTr("Open")
        rejectLabel: qsTr("Cancel")
        nameFilters: [root.nameFilter || qsTr("All files (*)")]
        currentFolder: Platform.StandardPaths.writableLocation(Platform.StandardPaths.HomeLocation)
        onAccepted: root.answered(selectedFile)
        onRejected: root.answered("")
    }
}
