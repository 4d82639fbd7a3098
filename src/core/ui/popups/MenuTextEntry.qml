import QtQuick

// A text entry of a menu. Without an action it is disabled.
QtObject {
    required property string text
    property string icon
    property bool isIconColored: false // the icon keeps its own colours
    property color iconFill: "transparent" // colour of a round background for a small white icon
    property bool isCurrent: false // this is the current choice
    property var action: null
}
