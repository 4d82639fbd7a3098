pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The rows of the contact tree. Arrow keys lead through them; left and right fold groups, Enter
// opens a chat, and while people are chosen, the blank ticks.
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
    // Where the deepest rows would have too little room, one scrolls sideways.
    contentWidth: Math.max(width - 12, 240 + 12 * cubit.state.deepest)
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
