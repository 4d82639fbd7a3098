pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The layout of a row in the conversation list.
ColumnLayout {
    id: root

    property alias leading: leadingSlot.content
    property alias title: titleSlot.content
    property alias titleTrailing: titleTrailingSlot.content
    property alias trailing: trailingSlot.content
    property alias subtitle: subtitleSlot.content

    property bool actionButtonShown: false
    // The action of the button in the lower line, such as removing the conversation.
    property var action: null
    property string actionName
    property bool actionHasKey: false // the row has a key for the action, so Tab skips the button

    // Holds one item at its implicit size, or narrower if there is too little space.
    component Slot: Item {
        property Item content: null

        children: content ? [content] : []
        implicitWidth: content ? Math.ceil(content.implicitWidth) : 0 // layouts use whole pixels
        implicitHeight: content ? content.implicitHeight : 0
        onWidthChanged: if (content) content.width = width
    }

    spacing: 0

    RowLayout {
        spacing: 0

        Slot {
            id: leadingSlot
        }
        Slot {
            id: titleSlot

            Layout.leftMargin: 16
            Layout.rightMargin: 4
            Layout.fillWidth: true
            Layout.maximumWidth: implicitWidth
        }
        Slot {
            id: titleTrailingSlot
        }
        Item {
            Layout.minimumWidth: 32
            Layout.fillWidth: true
        }
        Slot {
            id: trailingSlot
        }
    }

    RowLayout {
        spacing: 8

        Slot {
            id: subtitleSlot

            Layout.fillWidth: true
        }

        // Has no height, so that the button doesn't make the line higher.
        Item {
            implicitWidth: actionButton.implicitWidth
            visible: actionButton.active

            LazyView {
                id: actionButton

                anchors.centerIn: parent
                active: root.actionButtonShown
                view: TapTargetIconButton {
                    icon: IconAssets.trash
                    text: root.actionName
                    tint: isTouched ? AppTheme.red : AppTheme.greyText
                    focusPolicy: root.actionHasKey ? Qt.NoFocus : Qt.TabFocus
                    action: root.action
                }
            }
        }
    }
}
