import QtQuick

import Orvo.Ui

// The beginning of a message's text, in one line.
AppText {
    elide: Text.ElideRight
    maximumLineCount: 1
}
