pragma Singleton

import QtQuick

// The diameters of avatars, in logical pixels.
QtObject {
    readonly property int small: 20
    readonly property int medium: 32
    readonly property int big: 44
    readonly property int large: 56
    readonly property int huge: 64
    readonly property int maxi: 76
}
