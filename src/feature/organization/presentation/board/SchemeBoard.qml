pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Organization
import Orvo.Ui

// The groups of a scheme beside each other, with their people below them. It is one stop of the
// keyboard, whose arrows lead from tile to tile.
FocusScope {
    id: root

    required property organizationScheme scheme
    property int viewType: SchemeViewType.EditableView
    // Of the palette's hues.
    property int firstHue: 0
    property int hueCount: 9

    property SchemeBoardCubit cubit: SchemeBoardCubit {}
    readonly property alias contentY: canvas.contentY
    readonly property bool isEditable: cubit.state.viewType === SchemeViewType.EditableView
    property var current // the tile that had the keyboard last
    property point parked // where the other view type stood
    property var awaitedGroup // for which a person was wanted, until the way to that is clear

    signal personWanted(group: schemeTile)

    function show() {
        const hadType = cubit.state.viewType;
        cubit.show(scheme, viewType, firstHue, hueCount);
        if (viewType === hadType)
            return canvas.scrollTo(canvas.contentX, canvas.contentY);
        const left = Qt.point(canvas.contentX, canvas.contentY);
        canvas.scrollTo(parked.x, parked.y);
        parked = isEditable ? Qt.point(0, 0) : left;
    }

    function showSight() {
        cubit.setVisibleArea(canvas.sight);
    }

    function focusOn(tile: schemeTile) {
        current = tile;
        canvas.scrollIntoView(tile.place);
        showSight();
        for (const rows of [groups, people, endings]) {
            for (let i = 0; i < rows.count; ++i) {
                const row = rows.itemAt(i);
                if (row.isUsed && row.item.isSame(tile))
                    return row.control.forceActiveFocus(Qt.TabFocusReason);
            }
        }
    }

    onSchemeChanged: Qt.callLater(show)
    onViewTypeChanged: Qt.callLater(show)
    Component.onCompleted: show()

    Accessible.role: Accessible.Tree
    Accessible.name: qsTr("Organization scheme")

    Keys.onPressed: event => {
        if (!isEditable) {
            event.accepted = canvas.scrollByKey(event.key);
            return;
        }
        const next = cubit.tileAfter(current, event.key);
        event.accepted = next !== undefined;
        if (event.accepted)
            focusOn(next);
    }

    FocusFrame {
        anchors.fill: parent
        z: 1
        visible: root.activeFocus && !root.isEditable && [Qt.TabFocusReason, Qt.BacktabFocusReason].includes(moves.reason)
        distance: 0
    }

    FocusMoves {
        id: moves

        area: root
        isScrollable: root.isEditable || canvas.contentWidth > canvas.width || canvas.contentHeight > canvas.height
        onMovedTo: item => {
            const isByTab = reason === Qt.TabFocusReason || reason === Qt.BacktabFocusReason;
            if (item !== root || !isByTab || !root.isEditable)
                return;
            const start = root.current ?? root.cubit.tileAfter(undefined, Qt.Key_Down);
            if (start !== undefined)
                root.focusOn(start);
        }
    }

    PannableArea {
        id: canvas

        // A little more than one sees, so that it is there when it comes.
        readonly property rect sight: Qt.rect(contentX - 50, contentY - 100, width + 100, height + 200)

        // For the bars.
        readonly property real barRoom: barGap + AppTheme.scrollbar.activeThickness
        readonly property real roomAside: root.cubit.state.size.height > height ? barRoom : 0
        readonly property real roomBelow: root.cubit.state.size.width > width ? barRoom : 0

        objectName: "schemeBoard"
        anchors.fill: parent
        barBackground: AppTheme.white
        barGap: 6
        contentWidth: root.cubit.state.size.width + roomAside
        contentHeight: root.cubit.state.size.height + roomBelow
        onSightChanged: Qt.callLater(root.showSight) // what it shows may change it again

        Repeater {
            id: groups

            model: root.cubit.groups

            GroupTile {
                sightBegin: canvas.contentX
                sightEnd: canvas.contentX + canvas.width - canvas.roomAside
                isMenuOpen: menu.opened
                isEditable: root.isEditable
                onMenuWanted: byKeyboard => menu.toggleAt(control, item, byKeyboard)
                onReached: tile => root.current = tile
            }
        }

        Repeater {
            id: people

            model: root.cubit.people

            PersonTile {
                isEditable: root.isEditable
                onReached: tile => root.current = tile
            }
        }

        Repeater {
            id: endings

            model: root.cubit.endings

            GroupEndingTile {
                isEditable: root.isEditable
                isPersonAwaited: root.awaitedGroup === item.groupId
                onPersonWanted: root.personWanted(item)
                onReached: tile => root.current = tile
            }
        }
    }

    GroupActionsMenu {
        id: menu

        onPersonWanted: root.personWanted(group)
    }

    Connections {
        target: canvas

        function onContentXChanged() {
            menu.close();
        }
        function onContentYChanged() {
            menu.close();
        }
    }
}
