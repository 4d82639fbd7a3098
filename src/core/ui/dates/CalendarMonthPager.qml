pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The months of a calendar, side by side. The arrow keys move the focus between days.
FocusScope {
    id: root

    required property string language
    required property string firstDay
    required property string lastDay
    property string selectedDay
    required property int month // the shown month, as in CalendarDays
    property bool focusShown: false

    readonly property int firstMonth: CalendarDays.monthOf(firstDay)
    readonly property int lastMonth: CalendarDays.monthOf(lastDay)
    property string focusedDay

    signal dateChosen(string day)
    signal monthChosen(int month)

    function focusDay(day: string) {
        focusedDay = CalendarDays.within(day, firstDay, lastDay);
        monthChosen(CalendarDays.monthOf(focusedDay));
    }

    // If another month's day is focused, focuses the selected day, today or the first day,
    // whichever the shown month contains.
    function focusShownMonth() {
        const isShown = day => CalendarDays.monthOf(day) === month;
        if (!isShown(focusedDay))
            focusDay([selectedDay, DateLabels.calendarDay].find(isShown) ?? CalendarDays.dayOf(month, 1));
    }

    onMonthChanged: pages.showMonth()

    Row {
        anchors.right: parent.right
        anchors.rightMargin: 13
        y: 8
        spacing: 18

        CalendarPageButton {
            icon: IconAssets.chevron_left
            text: qsTr("Previous month")
            action: root.month > root.firstMonth ? () => root.monthChosen(root.month - 1) : null
        }
        CalendarPageButton {
            icon: IconAssets.chevron_right
            text: qsTr("Next month")
            action: root.month < root.lastMonth ? () => root.monthChosen(root.month + 1) : null
        }
    }

    ListView {
        id: pages

        function showMonth() {
            currentIndex = root.month - root.firstMonth;
        }

        anchors.fill: parent
        anchors.topMargin: 52
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 200
        boundsBehavior: Flickable.StopAtBounds
        clip: true
        focus: true
        activeFocusOnTab: true
        model: width > 0 ? root.lastMonth - root.firstMonth + 1 : 0 // with a width of 0, the view would create all months

        onCountChanged: {
            showMonth();
            positionViewAtIndex(currentIndex, ListView.Beginning);
        }
        onMovementEnded: root.monthChosen(root.firstMonth + currentIndex)
        onActiveFocusChanged: {
            if (activeFocus)
                root.focusShownMonth();
        }

        Keys.onPressed: event => {
            const steps = {
                [Qt.Key_Left]: -1,
                [Qt.Key_Right]: 1,
                [Qt.Key_Up]: -7,
                [Qt.Key_Down]: 7
            };
            event.accepted = event.key in steps;
            if (!event.accepted)
                return;
            root.focusShown = true;
            root.focusDay(CalendarDays.dayOf(root.month, CalendarDays.dayOfMonth(root.focusedDay) + steps[event.key]));
        }

        delegate: CalendarMonthGrid {
            required property int index

            width: ListView.view.width
            height: ListView.view.height
            language: root.language
            calendarMonth: root.firstMonth + index
            firstDay: root.firstDay
            lastDay: root.lastDay
            selectedDay: root.selectedDay
            focusedDay: pages.activeFocus ? root.focusedDay : ""
            focusShown: root.focusShown
            onDateChosen: day => {
                root.focusedDay = day;
                root.dateChosen(day);
            }
        }
    }
}
