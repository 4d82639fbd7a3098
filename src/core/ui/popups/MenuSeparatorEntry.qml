import QtQuick

// A line between a menu's entries.
QtObject {
}
