pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows the duration of a call. All digits have the same width, so that the text doesn't move.
Row {
    id: root

    required property date start

    property CallTimerCubit timer: CallTimerCubit {}
    readonly property string text: timer.state
    readonly property textStyle style: AppTextStyles.regular16
    readonly property real digitWidth: Math.ceil(Math.max(...Array.from("0123456789", digit => metrics.advanceWidth(digit))))

    onStartChanged: timer.startCallClock(start)

    Accessible.role: Accessible.StaticText
    Accessible.name: text

    FontMetrics {
        id: metrics

        font: root.style.font
    }

    Repeater {
        model: root.text.length

        AppText {
            required property int index

            width: text === ":" ? implicitWidth : root.digitWidth
            text: root.text.charAt(index)
            style: root.style
            horizontalAlignment: Text.AlignHCenter
            Accessible.ignored: true
        }
    }
}
