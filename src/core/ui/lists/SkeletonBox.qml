import QtQuick

import Orvo.Ui

// The place of something that is still loading.
Rectangle {
    color: AppTheme.skeleton.baseColor
}
