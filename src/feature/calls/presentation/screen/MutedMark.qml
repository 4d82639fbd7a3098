import QtQuick

import Orvo.Ui

// Marks a participant whose microphone is off.
TileCornerButton {
    text: qsTr("Microphone off")
    icon: IconAssets.microphone_disabled
    Accessible.role: Accessible.Graphic
}
