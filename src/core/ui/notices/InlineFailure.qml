import QtQuick

import Orvo.Ui

// Why something didn't go on, in its form. Takes no room while nothing is wrong.
InlineErrorMessage {
    id: root

    required property shownFailure failure
    readonly property ScrollIntoView sight: ScrollIntoView {
        item: root
        isShown: root.failure.isShown
        withNext: true
    }

    visible: failure.isShown
    text: visible ? ErrorMessages.errorMessageFor(failure) : ""
}
