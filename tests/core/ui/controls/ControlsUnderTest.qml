import QtQuick

import Orvo.Ui

InlineSnackbarArea {
    id: root

    property int refreshes: 0
    property alias loading: errorView.loading
    property bool hasFailed: false

    width: 400
    height: 400
    controller: SnackbarController {}

    Column {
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
        Loader {
            active: root.hasFailed
            sourceComponent: InlineErrorMessage {
                text: "No room left"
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
