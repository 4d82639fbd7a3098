import QtQuick

// A box whose `hovered` tells its content whether the pointer is over it.
ContentBox {
    hoverEnabled: true
}
