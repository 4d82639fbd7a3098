import QtQuick

import Orvo.Ui

// Says that somebody's microphone is off.
TileCornerButton {
    text: qsTr("Microphone off")
    icon: IconAssets.microphone_disabled
    Accessible.role: Accessible.Graphic
}
