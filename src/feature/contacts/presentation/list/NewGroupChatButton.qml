import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Starts the selection of people for a new group conversation, then creates the conversation.
KitTapArea {
    id: root

    required property bool isChoosing
    property bool loading: false

    keepsEditorFocus: false // takes the focus, so that Escape cancels the selection

    // A double click on "Create" doesn't start another selection.
    function click() {
        if (enabled && !ending.running)
            action();
    }

    onIsChoosingChanged: {
        if (!isChoosing)
            ending.restart();
    }
    text: isChoosing ? qsTr("Create") : qsTr("New Group Chat")
    opacity: enabled ? 1 : 0.4

    Timer {
        id: ending

        interval: Application.styleHints.mouseDoubleClickInterval
    }

    contentItem: RowLayout {
        spacing: 8

        ChangingText {
            text: root.text
            style: AppTextStyles.semiBold14
            duration: 200
            isGrowing: true
            horizontalAlignment: Text.AlignRight
            maximumLineCount: 2
            Accessible.ignored: true
            Layout.fillWidth: true
        }

        SvgIcon {
            visible: !root.loading
            icon: IconAssets.group_message
        }

        KitLoader {
            visible: root.loading
        }
    }
}
