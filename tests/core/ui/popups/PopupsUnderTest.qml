import QtQuick

import Orvo.Ui

Item {
    id: root

    property string chosen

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
}
