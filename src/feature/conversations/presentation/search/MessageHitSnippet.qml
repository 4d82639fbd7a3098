import QtQuick

import Orvo.Ui

// The place of a message that holds what was searched for.
MessagePreviewText {
    style: AppTheme.listItems.detailStyle
    color: AppTheme.greyText
    Accessible.ignored: true
}
