import QtQuick

import Orvo.Ui

// The date and time of an event in a list. "Today" becomes "Yesterday" at midnight.
AppText {
    id: root

    required property date date
    property bool muted: false

    text: DateLabels.relativeDayAndTime(date, DateLabels.today, qsTr("en", "the code of this language"))
    style: AppTheme.listItems.timeStyle
    color: muted ? AppTheme.greyText : AppTheme.textDark
}
