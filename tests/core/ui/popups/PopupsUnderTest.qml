import QtQuick

import Orvo.Ui

Item {
    id: root

    property string chosen
    property bool areDialogsOpen: false
    property alias scrolled: texts.contentY

    width: 400
    height: 400

    component Entry: MenuTextEntry {
        action: () => root.chosen = text
    }

    AppPopupMenu {
        id: menu

        text: "Menu"
        entries: [
            Entry {
                text: "Open"
            },
            MenuSeparatorEntry {},
            MenuTextEntry {
                text: "Without an action"
            },
            Entry {
                text: "Rename"
            },
            Entry {
                text: "Remove"
            }
        ]

        AppText {
            text: "..."
        }
    }

    AppPopupMenu {
        y: 360
        text: "Low menu"
        entries: menu.entries

        AppText {
            text: "Low"
        }
    }

    KitPopover {
        x: 200
        y: 360
        direction: KitPopover.Down
        popover: AppText {
            text: "Explanation"
        }

        AppText {
            text: "Explained"
        }
    }

    HelpLabel {
        x: 20
        y: 100
        width: 360
        direction: KitPopover.Down
        text: "Hint"

        LabeledTextField {
            label: "Number"
        }
    }

    SecondaryButton {
        y: 170
        text: "Covered"
        action: () => root.chosen = text
    }

    DialogPopup {
        id: below

        parent: root
        visible: root.areDialogsOpen

        contentItem: Item {
            implicitWidth: 350
            implicitHeight: 350
        }
    }

    DialogPopup {
        parent: root
        visible: below.opened

        contentItem: ScrollArea {
            id: texts

            implicitWidth: 300
            implicitHeight: 300
            content: AppText {
                text: "Only text.\n".repeat(50)
            }
        }
    }
}
