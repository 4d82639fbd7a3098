import QtQuick

import Orvo.Ui

// Put this into a form to report whether it has unsaved changes. The user is then asked before the
// form closes, for example by Escape or a click on a notification.
Item {
    id: root

    required property bool present

    visible: false
    onPresentChanged: AppNavigator.changesReported(root, present)
    Component.onCompleted: {
        if (present)
            AppNavigator.changesReported(root, true);
    }
}
