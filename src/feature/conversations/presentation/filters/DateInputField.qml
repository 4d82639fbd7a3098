import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A day that is chosen in a calendar. It is a text, as CalendarDays has it, or empty.
RowLayout {
    id: root

    required property string label
    property string day

    readonly property string text: CalendarDays.shortDate(day)

    signal dateChosen(string day)

    function openCalendar() {
        const today = DateLabels.calendarDay;
        calendar.showDatePickerDialog(day || today, "2010-01-01", today, field.visualFocus);
    }

    spacing: 8

    AppText {
        text: root.label
        style: AppTextStyles.regular14
        Accessible.ignored: true
        Layout.preferredWidth: 36 // as wide in both fields of a range
    }

    FieldButton {
        id: field

        text: root.text
        hint: qsTr("DD/MM/YYYY")
        icon: root.width >= 200 ? IconAssets.calendar : "" // so that the whole day has room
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
