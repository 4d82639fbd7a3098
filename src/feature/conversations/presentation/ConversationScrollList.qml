pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The rows of the conversation list. Arrow keys move between them, Enter opens a conversation and
// Delete offers to remove it.
HoverableItemList {
    id: root

    readonly property bool isFarDown: height > 0 && contentY - originY > (AppTheme.isMobilePlatform ? 1 : 2) * height

    signal shownRowsChanged(int first, int last)

    function reportShownRows() {
        const first = Math.max(0, rowAt(0));
        shownRowsChanged(first, first + rowsOfPage + 1);
    }

    onContentYChanged: reportShownRows()
    onHeightChanged: reportShownRows()

    delegate: ConversationTile {
        list: root

        Keys.onDeletePressed: removalRequested()
    }

    FadeSwitch {
        parent: root
        anchors.horizontalCenter: parent.horizontalCenter
        y: 12
        width: toLatest.width
        height: toLatest.height
        isShown: root.isFarDown

        SmallIconButton {
            id: toLatest

            icon: IconAssets.chevron_arrow_up_small
            text: qsTr("To the latest")
            action: () => toTop.start()
        }
    }

    NumberAnimation {
        id: toTop

        target: root
        property: "contentY"
        to: root.originY
        duration: 300
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.25, 0.46, 0.45, 0.94, 1, 1]
    }
}
