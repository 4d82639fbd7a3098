import QtQuick

// Limits the width of its content and centres it in wide windows.
ContentBox {
    property real maximumWidth: 1600

    horizontalPadding: Math.max(0, (width - maximumWidth) / 2)
    implicitWidth: implicitContentWidth
}
