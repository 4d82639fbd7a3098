pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Organization
import Orvo.Ui

// Shows a scheme's groups side by side, with their people below them. The board is a single tab
// stop. The arrow keys move the focus between its tiles.
FocusScope {
    id: root

    required property organizationScheme scheme
    property int viewType: SchemeViewType.EditableView
    // The hues of the palette that the groups use.
    property int firstHue: 0
    property int hueCount: 9

    property SchemeBoardCubit cubit: SchemeBoardCubit {}
    readonly property alias contentY: canvas.contentY
    readonly property bool isEditable: cubit.state.viewType === SchemeViewType.EditableView
    property var current // the tile that had the focus last
    property point nextPosition // the scroll position for the next change of the view type
    property var awaitedGroup // id of the group to which a person is being added

    signal addPersonRequested(group: schemeTile)

    function show() {
        const shownType = cubit.state.viewType;
        cubit.show(scheme, viewType, firstHue, hueCount);
        if (viewType === shownType)
            return canvas.scrollTo(canvas.contentX, canvas.contentY);
        const position = Qt.point(canvas.contentX, canvas.contentY);
        canvas.scrollTo(nextPosition.x, nextPosition.y);
        nextPosition = isEditable ? Qt.point(0, 0) : position;
    }

    function updateShownArea() {
        cubit.setVisibleArea(canvas.shownArea);
    }

    function focusOn(tile: schemeTile) {
        current = tile;
        canvas.scrollIntoView(tile.place);
        updateShownArea();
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

        // Slightly larger than the visible part, so that tiles are ready before they scroll into
        // view.
        readonly property rect shownArea: Qt.rect(contentX - 50, contentY - 100, width + 100, height + 200)

        // Space for the scroll bars.
        readonly property real barSpace: barGap + AppTheme.scrollbar.activeThickness
        readonly property real rightSpace: root.cubit.state.size.height > height ? barSpace : 0
        readonly property real bottomSpace: root.cubit.state.size.width > width ? barSpace : 0

        objectName: "schemeBoard"
        anchors.fill: parent
        barBackground: AppTheme.white
        barGap: 6
        contentWidth: root.cubit.state.size.width + rightSpace
        contentHeight: root.cubit.state.size.height + bottomSpace
        onShownAreaChanged: Qt.callLater(root.updateShownArea) // new tiles may change it again

        Repeater {
            id: groups

            model: root.cubit.groups

            GroupTile {
                visibleLeft: canvas.contentX
                visibleRight: canvas.contentX + canvas.width - canvas.rightSpace
                isMenuOpen: menu.opened
                isEditable: root.isEditable
                onMenuRequested: byKeyboard => menu.toggleAt(control, item, byKeyboard)
                onFocused: tile => root.current = tile
            }
        }

        Repeater {
            id: people

            model: root.cubit.people

            PersonTile {
                isEditable: root.isEditable
                onFocused: tile => root.current = tile
            }
        }

        Repeater {
            id: endings

            model: root.cubit.endings

            GroupEndingTile {
                isEditable: root.isEditable
                isAddingPerson: root.awaitedGroup === item.groupId
                onAddPersonRequested: root.addPersonRequested(item)
                onFocused: tile => root.current = tile
            }
        }
    }

    GroupActionsMenu {
        id: menu

        onAddPersonRequested: root.addPersonRequested(group)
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
