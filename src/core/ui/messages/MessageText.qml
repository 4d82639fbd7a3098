import QtQuick

import Orvo.Ui

// The text of a message. It can be selected and copied.
SelectableAppText {
    property string message

    text: message
    wrapMode: Text.Wrap
}
