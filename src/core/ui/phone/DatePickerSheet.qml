pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The date picker on a phone. In landscape, the title and the button are beside the calendar.
SheetBox {
    id: root

    required property AppDatePickerDialog picker

    readonly property bool isTurned: picker.availableSize.width > 480 && picker.availableSize.height < 480

    closeAction: () => picker.close()

    Accessible.name: header.title

    ScrollArea {
        barStyle: AppTheme.smallScrollbar

        content: GridLayout {
            columns: root.isTurned ? 2 : 1
            columnSpacing: 16
            rowSpacing: 24

            DatePickerHeader {
                id: header

                isLandscape: root.isTurned
                compact: true
                title: qsTr("Choose Date")
                selectedDate: CalendarDays.fullDate(root.picker.selectedDay, calendar.language)
                trailing: root.confirmation
                closeAction: root.closeAction
                Layout.fillWidth: !root.isTurned
                Layout.alignment: Qt.AlignTop
            }

            CalendarPicker {
                id: calendar

                focus: true
                firstDay: root.picker.firstDay
                lastDay: root.picker.lastDay
                selectedDay: root.picker.selectedDay
                focusShown: root.picker.isKeyboardUsed
                onDateChosen: day => root.picker.selectedDay = day
                Layout.fillWidth: true
                Layout.preferredHeight: root.isTurned ? 320 : 364
            }

            LazyView {
                active: !root.isTurned
                visible: active
                view: root.confirmation
                Layout.fillWidth: true
                Layout.topMargin: 24
            }
        }
    }

    readonly property Component confirmation: Component {
        PrimaryButton {
            text: qsTr("Confirm")
            action: () => root.picker.confirm()
        }
    }
}
