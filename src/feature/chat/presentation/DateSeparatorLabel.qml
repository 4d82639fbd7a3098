import QtQuick

import Orvo.Ui

// The day on which the messages below it were written.
AppText {
    required property date day

    text: DateLabels.day(day, DateLabels.today)
    style: AppTheme.messageMeta.strongStyle
    horizontalAlignment: Text.AlignHCenter
}
