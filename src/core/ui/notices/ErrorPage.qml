import QtQuick

// Replaces a page that can't be shown.
PageScaffold {
    id: root

    Item {
        ErrorViewWithBack {
            anchors.centerIn: parent
            back: () => AppNavigator.closeRequested(root)
        }
    }
}
