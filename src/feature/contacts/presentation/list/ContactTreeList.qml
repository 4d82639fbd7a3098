pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The contact tree. The arrow keys move through its rows and collapse or expand groups, Enter opens
// a chat, and Space ticks a row while people are being chosen.
KeyboardList {
    id: root

    required property ContactsViewCubit cubit

    property real choiceOpenness: cubit.state.isChoosing ? 1 : 0

    Behavior on choiceOpenness {
        NumberAnimation {
            duration: 300
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.645, 0.045, 0.355, 1, 1, 1]
        }
    }

    function fold(isExpanded: bool) {
        const row = currentItem as ContactTreeRow;
        if (row?.isFoldable && row.item.isExpanded !== isExpanded)
            cubit.toggleContactGroupExpanded(row.item.place);
    }

    objectName: "contactTree"
    model: cubit.rows
    rowHeight: 48
    bottomMargin: 12
    // Scrolls sideways if the panel is too narrow for the deepest rows.
    contentWidth: Math.max(width - 12, 240 + 12 * cubit.state.maxDepth)
    flickableDirection: Flickable.HorizontalAndVerticalFlick

    Accessible.role: Accessible.Tree
    Accessible.name: qsTr("Contacts")

    Keys.onLeftPressed: fold(false)
    Keys.onRightPressed: fold(true)

    AppScrollBar.vertical: AppScrollBar {
        style: AppTheme.smallScrollbar
    }
    AppScrollBar.horizontal: AppScrollBar {
        style: AppTheme.smallScrollbar
    }

    LazyView {
        parent: root
        anchors.centerIn: parent
        active: root.cubit.state.isSearching && root.count === 0
        view: AppText {
            text: qsTr("Not found.")
            style: AppTextStyles.regular16
            color: AppTheme.greyText

            Announcement {
                text: (parent as AppText)?.text ?? ""
            }
        }
    }

    delegate: ContactTreeRow {
        width: root.contentWidth
        height: root.rowHeight
        cubit: root.cubit
        focusShown: root.focusShown
        choiceOpenness: root.choiceOpenness
    }
}
