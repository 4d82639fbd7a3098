import QtQuick

import Orvo.Ui

// The first lines of a text. Adds the "…" that Qt leaves out if the last visible line ends with a
// line break.
AppText {
    required property string whole

    text: {
        const lines = whole.split("\n");
        return lines.length > maximumLineCount ? lines.slice(0, maximumLineCount).join("\n") + "…" : whole;
    }
    wrapMode: Text.Wrap
    elide: Text.ElideRight
    Accessible.name: whole
}
