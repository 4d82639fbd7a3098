import QtQuick

// Expands from zero to the width of its content, while its right edge stays in place.
Item {
    id: root

    property bool expanded: false
    property int easing: Easing.Linear
    default property alias content: holder.data
    property real openness: expanded ? 1 : 0

    implicitWidth: holder.width * openness
    implicitHeight: holder.height
    opacity: openness
    visible: openness > 0

    Behavior on openness {
        NumberAnimation {
            duration: 300
            easing.type: root.easing
        }
    }

    Item {
        id: holder

        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        width: childrenRect.width
        height: childrenRect.height
    }
}
