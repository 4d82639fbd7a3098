import QtQuick

import Orvo.Ui

// A multi-line text field for forms, with a character count.
FocusScope {
    id: root

    required property string label
    property string text
    property int lineCount: 6
    required property int maxLength
    property string unit // shown after the count

    readonly property alias editor: area.editor
    readonly property bool isRaised: editor.length > 0 || editor.preeditText !== "" || area.isInUse

    signal edited(string text)

    function showText() {
        if (text === area.writtenText())
            return;
        editor.text = text;
        editor.cursorPosition = editor.length;
    }

    implicitWidth: 320
    implicitHeight: box.height + counter.height + 4
    onTextChanged: showText()
    Component.onCompleted: editor.cursorPosition = editor.length

    FieldBox {
        id: box

        width: parent.width
        height: 28 + root.lineCount * area.style.lineHeight + 12
        editor: root.editor
        isFocused: area.isInUse
        hasErrors: false

        FieldLabel {
            x: 20
            y: root.isRaised ? 10 : 28
            width: parent.width - 40
            text: root.label
            isRaised: root.isRaised

            Behavior on y {
                NumberAnimation {
                    duration: 200
                }
            }
        }

        ParagraphEditor {
            id: area

            anchors.fill: parent
            anchors.leftMargin: 20
            anchors.topMargin: 28
            anchors.rightMargin: 8
            anchors.bottomMargin: 12
            name: root.label
            style: AppTheme.formFields.inputStyle
        }
    }

    TextLimit {
        id: limit

        document: root.editor.textDocument
        maxLength: root.maxLength
    }

    Connections {
        target: root.editor

        function onTextChanged() {
            const text = area.writtenText();
            if (text !== root.text)
                root.edited(text);
        }
    }

    AppText {
        id: counter

        anchors.top: box.bottom
        anchors.topMargin: 4
        anchors.right: parent.right
        anchors.rightMargin: 20
        style: AppTextStyles.regular12
        color: AppTheme.darkGrey
        text: limit.length + "/" + root.maxLength + root.unit
    }
}
