import QtQuick

import Orvo.Ui

// Wraps one item with padding. The implicit size follows the item, and the item fills the box.
KitControl {
    default property Item content: null

    contentItem: content
    // Not `implicitContentHeight`, which misses the first height change of a wrapped text.
    implicitWidth: Math.ceil(content ? content.implicitWidth : 0) + leftPadding + rightPadding
    implicitHeight: (content ? content.implicitHeight : 0) + topPadding + bottomPadding
}
