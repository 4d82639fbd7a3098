import QtQuick

import Orvo.Ui

// The beginning of a message's text, in one line.
AppText {
    property string message

    text: message
    elide: Text.ElideRight
    maximumLineCount: 1
}
