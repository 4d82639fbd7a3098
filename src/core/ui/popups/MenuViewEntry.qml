import QtQuick

// A menu entry that shows its own view.
QtObject {
    required property Component view
    required property string text // for screen readers
    property string icon
    property var action: null
}
