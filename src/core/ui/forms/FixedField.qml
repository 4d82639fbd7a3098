import Orvo.Ui

// A read-only field of a form. Its text can be copied.
LabeledTextField {
    readOnly: true
    box.color: AppTheme.lightBackground
}
