import QtQuick

// A menu's entry with a view of its own.
QtObject {
    required property Component view
    required property string text // what screen readers say
    property string icon
    property var action: null
}
