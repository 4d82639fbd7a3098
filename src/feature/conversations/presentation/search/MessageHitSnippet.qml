import QtQuick

import Orvo.Ui

// The part of a message that contains the search text.
MessagePreviewText {
    style: AppTheme.listItems.detailStyle
    color: AppTheme.greyText
    Accessible.ignored: true
}
