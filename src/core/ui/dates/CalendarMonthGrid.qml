pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// The days of one month, under the names of the weekdays.
T.AbstractMonthGrid {
    id: root

    required property string language
    required property int calendarMonth // as in CalendarDays
    required property string firstDay
    required property string lastDay
    property string selectedDay
    property string focusedDay // the day that has the focus
    property bool focusShown: false

    readonly property real columnStep: (width - 40) / 6
    readonly property real rowStep: Math.min(52, (height - 40) / 6) // smaller in a low window

    signal dateChosen(string day)

    activeFocusOnTab: false // all months together are one tab stop
    locale: Qt.locale(language)
    month: calendarMonth % 12
    year: Math.floor(calendarMonth / 12)

    Accessible.ignored: true // screen readers read its days

    T.AbstractDayOfWeekRow {
        id: weekdays

        activeFocusOnTab: false
        locale: root.locale
        Accessible.ignored: true
    }

    Repeater {
        model: weekdays.source

        Item {
            required property int index
            required property int day

            x: index * root.columnStep
            width: 40
            height: 40

            AppText {
                anchors.centerIn: parent
                text: DateLabels.shortWeekdayName(parent.day)
                style: AppTheme.datePicker.weekdayStyle
                Accessible.ignored: true
            }
        }
    }

    // Not in `contentItem`: there Qt sets a context property on each item, which bound components
    // don't allow.
    Repeater {
        model: root.source

        CalendarCell {
            required property int index
            required property int day
            required property int month

            readonly property string date: CalendarDays.dayOf(root.calendarMonth, day)
            readonly property int firstWeek: Math.floor((index - day + 1) / 7)
            readonly property bool isFocused: visible && root.focusedDay === date

            function takeFocus() {
                if (isFocused)
                    forceActiveFocus();
            }

            visible: month === root.month
            x: index % 7 * root.columnStep
            y: (Math.floor(index / 7) - firstWeek + 1) * root.rowStep
            width: 40
            height: 40
            text: day
            style: AppTheme.datePicker.dayStyle
            isSelected: root.selectedDay === date
            isCurrent: DateLabels.calendarDay === date
            focusShown: root.focusShown
            enabled: date >= root.firstDay && date <= root.lastDay
            action: () => root.dateChosen(date)
            onIsFocusedChanged: takeFocus()
            Component.onCompleted: takeFocus()

            Accessible.name: {
                const name = CalendarDays.fullDate(date, root.language);
                return isCurrent ? name + ", " + qsTr("Today") : name;
            }
        }
    }
}
