import QtQuick

// A view that fades in and out. Put several of them in the same place to cross-fade between views.
Item {
    id: root

    property bool isShown: true
    property int duration: 300

    opacity: isShown ? 1 : 0
    visible: opacity > 0
    enabled: isShown

    Behavior on opacity {
        NumberAnimation {
            duration: root.duration
        }
    }
}
