import QtQuick

import Orvo.Ui

// Tells why a code was refused.
AppText {
    visible: text !== ""
    topPadding: 8 + style.halfLeading
    rightPadding: 12
    style: AppTextStyles.regular13
    color: AppTheme.red
    wrapMode: Text.Wrap
}
