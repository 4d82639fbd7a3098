import QtQuick

// The page in place of one that can't be shown.
PageScaffold {
    Item {
        ErrorViewWithBack {
            anchors.centerIn: parent
            back: () => AppNavigator.closeRequested()
        }
    }
}
