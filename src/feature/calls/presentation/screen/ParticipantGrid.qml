pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Calls

// The participants on a page of the call, as a grid, or as a strip beside a shared screen. Tab
// reaches only one of them, and the arrow keys move between them.
FocusScope {
    id: root

    required property MeetingScreenCubit cubit
    property bool isUpright: false // a phone in portrait
    property bool mirrorsUser: true

    readonly property meetingGridState state: cubit.state
    readonly property alias count: people.count
    readonly property bool isStrip: state.showsScreen
    readonly property int columns: {
        if (isStrip)
            return isUpright ? 2 : 1;
        return isUpright ? state.rows : state.columns;
    }
    readonly property int rows: isStrip || isUpright ? Math.ceil(count / columns) : state.rows
    readonly property real columnGap: 8
    readonly property real rowGap: isStrip ? 4 : 8
    readonly property real ratio: isStrip ? 16 / 9 : state.tileAspectRatio

    readonly property real cellWidth: (width + columnGap) / columns - columnGap
    readonly property real cellHeight: (height + rowGap) / Math.max(1, rows) - rowGap
    readonly property real tileWidth: ratio > 0 ? Math.min(cellWidth, cellHeight * ratio) : cellWidth
    readonly property real tileHeight: ratio > 0 ? tileWidth / ratio : cellHeight
    readonly property real leftSpace: (width + columnGap - columns * (tileWidth + columnGap)) / 2
    readonly property real topSpace: (height + rowGap - rows * (tileHeight + rowGap)) / 2

    property int current: 0

    function moveTo(index: int) {
        if (index < 0 || index >= count)
            return;
        people.itemAt(index).pinButton.forceActiveFocus(Qt.TabFocusReason);
    }

    onCountChanged: current = Math.max(0, Math.min(current, count - 1))

    Keys.onPressed: event => {
        const moves = {
            [Qt.Key_Left]: -1,
            [Qt.Key_Right]: 1,
            [Qt.Key_Up]: -columns,
            [Qt.Key_Down]: columns
        };
        event.accepted = event.key in moves;
        if (event.accepted)
            moveTo(current + moves[event.key]);
    }

    Repeater {
        id: people

        model: root.cubit.tiles

        ParticipantTileView {
            required property participantTrack item
            required property int index

            person: item
            isPinned: root.state.isPinned
            isMirrored: item.isLocal && root.mirrorsUser
            width: root.tileWidth
            height: root.tileHeight
            x: root.leftSpace + index % root.columns * (width + root.columnGap)
            y: root.topSpace + Math.floor(index / root.columns) * (height + root.rowGap)

            pinButton.visible: root.count > 1 || isPinned || root.isStrip
            pinButton.focusPolicy: index === root.current || pinButton.activeFocus ? Qt.StrongFocus : Qt.ClickFocus
            pinButton.onActiveFocusChanged: {
                if (pinButton.activeFocus)
                    root.current = index;
            }
            pinButton.action: () => root.cubit.pin(item)
        }
    }
}
