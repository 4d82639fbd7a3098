import QtQuick

import Orvo.Ui

// Shows the first error of a field.
AppText {
    // A list of FieldError.
    required property var errors

    visible: errors.length > 0
    topPadding: 8 + style.halfLeading
    text: visible ? ErrorMessages.errorMessageFor(errors[0]) : ""
    style: AppTheme.formFields.errorStyle
    wrapMode: Text.Wrap
}
