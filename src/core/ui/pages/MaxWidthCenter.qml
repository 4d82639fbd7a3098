import QtQuick

// Keeps its content in the middle of wide windows.
ContentBox {
    property real maximumWidth: 1600

    horizontalPadding: Math.max(0, (width - maximumWidth) / 2)
    implicitWidth: implicitContentWidth
}
