import QtQuick

import Orvo.Ui

// The error message of a failed action in a form. It takes no space if there is no error.
InlineErrorMessage {
    id: root

    required property shownFailure failure
    readonly property ScrollIntoView failureScroll: ScrollIntoView {
        item: root
        isShown: root.failure.isShown
        withNext: true
    }

    visible: failure.isShown
    text: visible ? ErrorMessages.errorMessageFor(failure) : ""
}
