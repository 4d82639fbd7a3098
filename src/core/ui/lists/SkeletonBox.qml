import QtQuick

import Orvo.Ui

// A placeholder for content that is still loading.
Rectangle {
    color: AppTheme.skeleton.baseColor
}
