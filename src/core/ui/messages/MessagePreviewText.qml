import QtQuick

import Orvo.Ui

// The beginning of a message, with emoticons, after `label`. If there is a `pattern`, shows the
// text around its first match.
TextEdit {
    id: root

    property string label
    property string message
    property string pattern
    property textStyle style: AppTextStyles.bold20
    property int maximumLineCount: 2
    property bool isComplete: false

    function update() {
        if (isComplete && pattern !== "")
            MessageTexts.showMatch(label, message, pattern, style, textDocument, maximumLineCount);
        else if (isComplete)
            MessageTexts.showBeginning(label, message, style, textDocument, maximumLineCount);
    }

    enabled: false
    font: style.font
    color: style.color
    topPadding: -style.documentShift
    bottomPadding: style.documentShift
    wrapMode: TextEdit.Wrap

    Accessible.role: Accessible.StaticText
    Accessible.name: label + message

    Component.onCompleted: {
        isComplete = true;
        update();
    }
    onLabelChanged: update()
    onMessageChanged: update()
    onPatternChanged: update()
    onStyleChanged: update()
    onWidthChanged: update()
    onMaximumLineCountChanged: update()
}
