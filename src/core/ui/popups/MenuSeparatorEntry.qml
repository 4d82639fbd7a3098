import QtQuick

// A line between the entries of a menu.
QtObject {
}
