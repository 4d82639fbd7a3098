import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The date picker's content on a phone.
SheetBox {
    id: root

    required property AppDatePickerDialog picker

    closeAction: () => picker.close()

    Accessible.name: header.title

    ScrollArea {
        content: ColumnLayout {
            spacing: 24

            DatePickerHeader {
                id: header

                title: qsTr("Choose Date")
                closeAction: root.closeAction
                Layout.fillWidth: true
            }

            CalendarPicker {
                focus: true
                firstDay: root.picker.firstDay
                lastDay: root.picker.lastDay
                selectedDay: root.picker.selectedDay
                focusShown: root.picker.isKeyboardUsed
                onDateChosen: day => root.picker.selectedDay = day
                Layout.fillWidth: true
                Layout.preferredHeight: 364
                Layout.bottomMargin: 24
            }

            PrimaryButton {
                text: qsTr("Confirm")
                action: () => root.picker.confirm()
                Layout.fillWidth: true
            }
        }
    }
}
