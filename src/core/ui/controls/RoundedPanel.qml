import QtQuick

import Orvo.Ui

ContentBox {
    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }
}
