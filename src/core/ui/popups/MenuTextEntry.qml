import QtQuick

// A menu's entry with a text. Without an action it is disabled.
QtObject {
    required property string text
    property string icon
    property var action: null
}
