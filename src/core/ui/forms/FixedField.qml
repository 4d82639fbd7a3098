import Orvo.Ui

// Shows among a form's fields what can't be changed there, but copied.
LabeledTextField {
    readOnly: true
    box.color: AppTheme.lightBackground
}
