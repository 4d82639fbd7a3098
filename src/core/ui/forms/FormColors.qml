pragma Singleton

import QtQuick

// Colours that only form controls use.
QtObject {
    readonly property color disabledText: "#bebcc5"
    readonly property color disabledIcon: "#9d9a9a"
    readonly property color disabledCheckbox: "#cfcdd4"
    readonly property color checkMark: "#000000"
    readonly property color searchIcon: "#000000"
    readonly property color cardBorder: "#efeef1"
    readonly property color pendingStep: "#cfcdd4"
    readonly property color disabledDate: "#cfcdd4"

    readonly property color focusedOption: "#fffce5"
    readonly property color focusedHoveredOption: "#fff8cc"
}
