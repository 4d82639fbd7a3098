import Orvo.Ui

// One thing that is known of another person. What isn't known takes no room.
CopiedRow {
    visible: shown !== ""
}
