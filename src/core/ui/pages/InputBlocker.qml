import QtQuick

import Orvo.Ui

// Blocks all clicks and keys for its parent while a request is running. Unlike disabled controls,
// the controls below keep their look.
MouseArea {
    id: root

    property bool isOn: false
    property Item previousFocus: null // the focused item before the request

    anchors.fill: parent
    z: 2 // also above the page's header
    visible: false
    hoverEnabled: true
    acceptedButtons: Qt.AllButtons
    Keys.onPressed: event => event.accepted = true

    onIsOnChanged: {
        const focused = Window.activeFocusItem;
        visible = isOn;
        if (isOn && FirstControl.isIn(parent, focused)) {
            previousFocus = focused;
            forceActiveFocus();
        } else if (!isOn && focused === root) {
            previousFocus?.forceActiveFocus();
        }
    }
}
