import QtQuick

import Orvo.Ui

Rectangle {
    implicitWidth: 9
    implicitHeight: 9
    radius: 4.5
    color: AppTheme.magenta
}
