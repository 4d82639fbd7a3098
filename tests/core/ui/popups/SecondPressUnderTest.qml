import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A row with three buttons: "Delete" works only once, "Ask" opens a dialog, and "Go on" opens a
// page.
Item {
    id: root

    property int rowClicks: 0
    property bool isDeleted: false
    property bool isConfirmed: false
    property bool isSent: false
    property alias written: field.text

    width: 400
    height: 100

    SecondPressFilter {
        id: filter

        overlay: T.Overlay.overlay
    }

    KitTapArea {
        anchors.fill: parent
        text: "Row"
        action: () => ++root.rowClicks
    }

    KitTapArea {
        width: 100
        height: 100
        text: "Delete"
        action: root.isDeleted ? null : () => root.isDeleted = true
    }

    KitTapArea {
        x: 200
        width: 100
        height: 100
        text: "Ask"
        action: () => question.open()
    }

    KitTapArea {
        x: 300
        width: 100
        height: 100
        text: "Go on"
        action: () => {
            filter.page = "chat";
            draft.forceActiveFocus();
        }
    }

    TextInput {
        id: draft

        text: "Draft"
        onAccepted: root.isSent = true
    }

    DialogPopup {
        id: question

        contentItem: Column {
            PrimaryButton {
                text: "Yes"
                focus: true
                action: () => root.isConfirmed = true
            }

            TextInput {
                id: field

                activeFocusOnTab: true
            }
        }
    }
}
