import QtQuick

import Orvo.Ui

// Stands in a form and tells whether that has changes which aren't saved. Before something ends the
// form, such as Escape or a click on a notification, the user is asked.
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
