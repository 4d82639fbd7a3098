pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The years of a calendar. Empty cells centre a small number of years.
GridView {
    id: root

    required property int firstYear
    required property int lastYear
    required property int year // the shown year
    property bool focusShown: false

    readonly property int years: lastYear - firstYear + 1
    readonly property int emptyCells: Math.max(0, Math.floor((18 - years) / 2))

    signal yearChosen(int year)

    function moveTo(index: int) {
        currentIndex = Math.max(emptyCells, Math.min(emptyCells + years - 1, index));
    }

    model: emptyCells + years
    cellWidth: Math.floor(width / 3)
    cellHeight: 52
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    activeFocusOnTab: true
    keyNavigationEnabled: false
    highlightMoveDuration: 0

    Component.onCompleted: moveTo(emptyCells + year - firstYear)
    onHeightChanged: Qt.callLater(() => positionViewAtIndex(currentIndex, GridView.Center))

    Keys.onPressed: event => {
        const steps = {
            [Qt.Key_Left]: -1,
            [Qt.Key_Right]: 1,
            [Qt.Key_Up]: -3,
            [Qt.Key_Down]: 3
        };
        event.accepted = event.key in steps;
        if (!event.accepted)
            return;
        focusShown = true;
        moveTo(currentIndex + steps[event.key]);
    }

    AppScrollBar.vertical: AppScrollBar {
        style: AppTheme.smallScrollbar
    }

    delegate: CalendarCell {
        required property int index

        readonly property int year: root.firstYear + index - root.emptyCells

        visible: year >= root.firstYear
        width: root.cellWidth
        height: root.cellHeight
        leftInset: (width - 83) / 2
        rightInset: leftInset
        topInset: 6
        bottomInset: 6
        text: year
        style: AppTheme.datePicker.yearStyle
        isSelected: year === root.year
        isCurrent: DateLabels.calendarDay.startsWith(text + "-")
        focusShown: root.focusShown
        action: () => root.yearChosen(year)
    }
}
