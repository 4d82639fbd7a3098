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

    KitTapArea {
        id: field

        implicitHeight: 48
        leftPadding: 16
        rightPadding: 16
        text: root.text
        action: () => root.openCalendar()
        Accessible.name: root.label
        Accessible.description: root.text
        Layout.fillWidth: true

        background: Rectangle {
            radius: AppTheme.textField.decoration.cornerRadius
            color: AppTheme.greyBackground

            FocusFrame {
                anchors.fill: parent
                visible: field.visualFocus
                radius: parent.radius
                distance: 0
            }
        }

        contentItem: RowLayout {
            spacing: 8

            AppText {
                text: root.text || qsTr("DD/MM/YYYY")
                style: AppTheme.dateField.style
                color: root.text ? AppTheme.textDark : AppTheme.darkGrey
                elide: Text.ElideRight
                Accessible.ignored: true
                Layout.fillWidth: true
            }

            SvgIcon {
                visible: root.width >= 200 // so that the whole day has room
                icon: IconAssets.calendar
            }
        }
    }

    AppDatePickerDialog {
        id: calendar

        onDateChosen: day => root.dateChosen(day)
    }
}
