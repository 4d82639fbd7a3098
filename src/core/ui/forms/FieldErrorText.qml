import QtQuick

import Orvo.Ui

// The words for the first error of a field.
AppText {
    // FieldErrors.
    required property var errors

    visible: errors.length > 0
    topPadding: 8 + style.halfLeading
    text: visible ? ErrorMessages.errorMessageFor(errors[0]) : ""
    style: AppTheme.formFields.errorStyle
    wrapMode: Text.Wrap
}
