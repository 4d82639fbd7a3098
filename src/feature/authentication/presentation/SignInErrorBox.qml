import QtQuick

import Orvo.Ui

// Why the current step didn't go on. Takes no room while nothing is wrong.
InlineErrorMessage {
    required property var failure // a ServiceFailure

    visible: failure.kind !== ServiceFailure.NoFailure
    withIcon: failure.kind === ServiceFailure.VerificationLimitReachedError
    text: visible ? ErrorMessages.errorMessageFor(failure) : ""
}
