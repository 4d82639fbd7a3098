import QtQuick

import Orvo.Ui

// The first lines of a text that others have written. Qt's own "…" is missing where the last of them
// ends by itself.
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
