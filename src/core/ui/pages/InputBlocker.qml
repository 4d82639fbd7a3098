import QtQuick

import Orvo.Ui

// Covers what waits for an answer: it takes each click and key, and all below keeps its look.
MouseArea {
    id: root

    property bool isOn: false
    property Item previousFocus: null // had the keyboard

    anchors.fill: parent
    z: 2 // above a page's header, too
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
