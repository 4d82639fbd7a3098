import QtQuick

// The page in place of one that can't be shown.
PageScaffold {
    id: root

    Item {
        ErrorViewWithBack {
            anchors.centerIn: parent
            back: () => AppNavigator.closeRequested(root)
        }
    }
}
