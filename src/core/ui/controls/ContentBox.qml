import QtQuick
import QtQuick.Templates as T

// A box around one view: as large as that view wants to be, and where it gets another size, the
// view gets it too.
T.Control {
    default property Item content: null

    contentItem: content
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
}
