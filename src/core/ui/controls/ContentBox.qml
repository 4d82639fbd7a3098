import QtQuick

import Orvo.Ui

// A box around one view: as large as that view wants to be, and where it gets another size, the
// view gets it too.
KitControl {
    default property Item content: null

    contentItem: content
    // Not implicitContentHeight: it misses a wrapped text's first change.
    implicitWidth: Math.ceil(content ? content.implicitWidth : 0) + leftPadding + rightPadding
    implicitHeight: (content ? content.implicitHeight : 0) + topPadding + bottomPadding
}
