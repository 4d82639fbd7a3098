import Orvo.Ui

// One value of another person's profile. Hidden if the value is empty.
CopiedRow {
    visible: shown !== ""
}
