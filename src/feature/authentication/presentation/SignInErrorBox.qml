import QtQuick

import Orvo.Ui

// Why the current step didn't go on. Takes no room while nothing is wrong.
InlineErrorMessage {
    required property shownFailure failure

    visible: failure.isShown
    withIcon: false
    text: visible ? ErrorMessages.errorMessageFor(failure) : ""
}
