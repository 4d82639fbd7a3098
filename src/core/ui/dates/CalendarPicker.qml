pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A calendar in which the user selects a day. Days have the format "2024-05-31".
FocusScope {
    id: root

    required property string firstDay
    required property string lastDay
    property string selectedDay
    property bool focusShown: false

    property int month // the shown month, as in CalendarDays
    property bool isYearView: false

    readonly property int firstMonth: CalendarDays.monthOf(firstDay)
    readonly property int lastMonth: CalendarDays.monthOf(lastDay)
    readonly property string language: qsTr("en", "the code of this language")

    signal dateChosen(string day)

    function switchView() {
        isYearView = !isYearView;
        view.item.forceActiveFocus(Qt.MouseFocusReason); // with this focus reason, surrounding pages don't scroll
    }

    implicitWidth: 354
    implicitHeight: 52 + 40 + 6 * 52
    onSelectedDayChanged: month = CalendarDays.monthOf(selectedDay)

    FocusMoves {
        area: root
        onMovedTo: {
            if (reason === Qt.TabFocusReason || reason === Qt.BacktabFocusReason)
                root.focusShown = true;
        }
    }

    CalendarModeToggle {
        z: 1
        width: Math.min(implicitWidth, root.width - (root.isYearView ? 0 : 108))
        text: CalendarDays.monthTitle(root.month, root.language)
        isYearView: root.isYearView
        action: () => root.switchView()
    }

    LazyView {
        id: view

        anchors.fill: parent
        view: root.isYearView ? years : months
    }

    Component {
        id: months

        CalendarMonthPager {
            focus: true
            language: root.language
            firstDay: root.firstDay
            lastDay: root.lastDay
            selectedDay: root.selectedDay
            focusShown: root.focusShown
            month: root.month
            onMonthChosen: month => root.month = month
            onDateChosen: day => root.dateChosen(day)
        }
    }

    Component {
        id: years

        FocusScope {
            focus: true

            CalendarYearGrid {
                anchors.fill: parent
                anchors.topMargin: 52
                anchors.leftMargin: AppTheme.isMobilePlatform ? 0 : 16
                anchors.rightMargin: anchors.leftMargin
                focus: true
                focusShown: root.focusShown
                firstYear: Math.floor(root.firstMonth / 12)
                lastYear: Math.floor(root.lastMonth / 12)
                year: Math.floor(root.month / 12)
                onYearChosen: year => {
                    const day = CalendarDays.inMonth(root.selectedDay, year * 12 + root.month % 12);
                    root.dateChosen(CalendarDays.within(day, root.firstDay, root.lastDay));
                    root.month = CalendarDays.monthOf(root.selectedDay);
                    root.switchView();
                }
            }
        }
    }
}
