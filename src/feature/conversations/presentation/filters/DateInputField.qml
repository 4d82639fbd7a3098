import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A field for a date, which is chosen in a calendar. `day` is an ISO date such as "2024-05-31", or
// empty.
GridLayout {
    id: root

    required property string label
    property string day

    readonly property string text: CalendarDays.shortDate(day)

    signal dateChosen(string day)

    function openCalendar() {
        const today = DateLabels.calendarDay;
        calendar.showDatePickerDialog(day || today, "2010-01-01", today, field.visualFocus);
    }

    columns: width < 210 ? 1 : 2 // so that the whole date fits
    columnSpacing: 8
    rowSpacing: 4

    AppText {
        text: root.label
        style: AppTextStyles.regular14
        Accessible.ignored: true
        Layout.preferredWidth: 36 // the same width in both fields of a range
    }

    FieldButton {
        id: field

        text: root.text
        hint: qsTr("DD/MM/YYYY")
        icon: IconAssets.calendar
        action: () => root.openCalendar()
        Accessible.name: root.label
        Accessible.description: root.text
        Layout.fillWidth: true
    }

    AppDatePickerDialog {
        id: calendar

        onDateChosen: day => root.dateChosen(day)
    }
}
