import QtQuick
import QtQuick.Layouts

// A gap between two children of a row or column.
Item {
    required property real extent
    readonly property bool isInRow: parent instanceof Row || parent instanceof RowLayout

    implicitWidth: isInRow ? extent : 0
    implicitHeight: isInRow ? 0 : extent
}
