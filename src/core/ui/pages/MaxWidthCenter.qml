import QtQuick

// Limits the width of its content and centres it in wide windows.
ContentBox {
    property real maxWidth: 1600

    horizontalPadding: Math.max(0, (width - maxWidth) / 2)
    implicitWidth: implicitContentWidth
}
