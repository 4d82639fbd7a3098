import QtQuick

// Tells its content, in `hovered`, whether the pointer is over it.
ContentBox {
    hoverEnabled: true
}
