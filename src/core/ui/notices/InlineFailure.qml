import QtQuick

import Orvo.Ui

// Why something didn't go on, in its form. Takes no room while nothing is wrong.
InlineErrorMessage {
    required property shownFailure failure

    visible: failure.isShown
    text: visible ? ErrorMessages.errorMessageFor(failure) : ""
}
