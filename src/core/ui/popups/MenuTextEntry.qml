import QtQuick

// A menu's entry with a text. Without an action it is disabled.
QtObject {
    required property string text
    property string icon
    property bool isIconColored: false // it keeps its own colours
    property color iconFill: "transparent" // a round ground, for a small white icon
    property bool isCurrent: false // what the menu changes is this now
    property var action: null
}
