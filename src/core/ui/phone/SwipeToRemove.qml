pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A list row that can be swiped to the left to remove it. `removalRequested` must open a dialog
// that asks the user; when the dialog closes, the row slides back.
FocusScope {
    id: root

    default property Item row: null
    property string text: qsTr("Remove")
    property bool canRemove: true

    property real offset: 0
    property bool isSwipedOut: false // stays true until the dialog has closed
    readonly property bool isQuestionOpen: isSwipedOut && (T.Overlay.overlay?.visibleChildren.length ?? 0) > 0

    signal removalRequested

    function reset() {
        slide.stop();
        isSwipedOut = false;
        offset = 0;
    }

    implicitWidth: row ? row.implicitWidth : 0
    implicitHeight: row ? row.implicitHeight : 0
    clip: offset < 0
    ListView.onPooled: reset()
    Keys.onDeletePressed: {
        if (canRemove)
            removalRequested();
    }

    LazyView {
        anchors.fill: parent
        active: root.offset < 0
        view: Rectangle {
            color: AppTheme.red

            Column {
                anchors.right: parent.right
                anchors.rightMargin: 24
                anchors.verticalCenter: parent.verticalCenter
                spacing: 4

                SvgIcon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    icon: IconAssets.trash
                    tint: AppTheme.white
                }

                AppText {
                    style: AppTextStyles.semiBold13
                    color: AppTheme.white
                    text: root.text
                    Accessible.ignored: true
                }
            }
        }
    }

    ContentBox {
        x: root.offset
        width: parent.width
        height: parent.height
        content: root.row

        background: Rectangle {
            visible: root.offset < 0
            color: AppTheme.white
        }
    }

    DragHandler {
        id: pull

        target: null
        enabled: root.canRemove && !root.isSwipedOut
        yAxis.enabled: false
        onActiveTranslationChanged: {
            if (active)
                root.offset = Math.min(0, activeTranslation.x);
        }
        onActiveChanged: {
            if (active)
                return slide.stop();
            root.isSwipedOut = root.offset < -0.4 * root.width;
            slide.to = root.isSwipedOut ? -root.width : 0;
            slide.start();
            if (root.isSwipedOut)
                root.removalRequested();
        }
    }

    NumberAnimation {
        id: slide

        target: root
        property: "offset"
        duration: 200
    }

    // After the dialog has closed, waits before the row slides back, because a removed row soon
    // disappears.
    Timer {
        running: root.isSwipedOut && !root.isQuestionOpen
        interval: 300
        onTriggered: {
            root.isSwipedOut = false;
            slide.to = 0;
            slide.start();
        }
    }
}
