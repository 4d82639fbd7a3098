import QtQuick

import Orvo.Ui

InlineSnackbarArea {
    id: root

    property string chosen
    property int refreshes: 0
    property alias loading: errorView.loading

    width: 400
    height: 400
    controller: SnackbarController {}

    Column {
        AppPopupMenu {
            text: "Menu"
            entries: [
                MenuTextEntry {
                    text: "Open"
                    action: () => root.chosen = text
                },
                MenuSeparatorEntry {},
                MenuTextEntry {
                    text: "Without an action"
                },
                MenuTextEntry {
                    text: "Remove"
                    action: () => root.chosen = text
                }
            ]

            AppText {
                text: "..."
            }
        }
        ErrorView {
            id: errorView

            refresh: () => {
                ++root.refreshes;
                loading = true;
            }
        }
        AnimatedReveal {
            shown: !root.loading
            duration: 0
            body: AppText {
                text: "Unfolded"
            }
        }
        CopiedFeedback {
            value: () => "1234567"

            AppText {
                text: "My number"
            }
        }
    }
}
