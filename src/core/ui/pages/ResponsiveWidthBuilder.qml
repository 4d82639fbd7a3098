import QtQuick

// Tells its content how much room to leave at the sides of a wide window.
ContentBox {
    property real maximumContentWidth: 0
    readonly property real sidePadding: Math.max(0, (width - maximumContentWidth) / 2)

    implicitWidth: implicitContentWidth
}
