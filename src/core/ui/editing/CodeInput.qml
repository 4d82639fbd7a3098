pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Six cells for a one-time code.
FocusScope {
    id: root

    property string label
    property string text
    property string errorText
    property real cellGap: 8
    property alias inputFormatter: input.codeFormatter

    readonly property alias editor: input
    readonly property int cellCount: 6
    readonly property bool hasError: errorText !== ""

    signal edited(string text)
    signal completed(string code)
    signal submitted(string text)

    implicitWidth: cells.implicitWidth
    implicitHeight: column.implicitHeight

    // Selects a refused code, so that typing replaces it, and takes the focus back from a button
    // that sent the code.
    Connections {
        target: root

        function onHasErrorChanged() {
            if (!root.hasError)
                return;
            input.forceActiveFocus();
            input.selectAll();
        }
    }

    Column {
        id: column

        width: parent.width

        AppText {
            width: parent.width
            bottomPadding: 8 - style.halfLeading
            text: root.label
            style: AppTextStyles.regular13
            color: AppTheme.darkGrey
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }

        Item {
            width: parent.width
            height: cells.height

            Row {
                id: cells

                Repeater {
                    model: root.cellCount

                    Item {
                        id: place

                        required property int index

                        width: cell.width + root.cellGap
                        height: cell.height

                        CodeInputCell {
                            id: cell

                            digit: input.text.charAt(place.index)
                            isCurrent: input.activeFocus && place.index === Math.min(input.length, root.cellCount - 1)
                            isSelected: digit !== "" && input.selectedText !== ""
                            hasError: root.hasError
                        }
                    }
                }
            }

            // Holds the code and is invisible. The cells show the code.
            FieldInput {
                id: input

                property var codeFormatter: text => text

                anchors.fill: parent
                focus: true
                color: "transparent"
                selectionColor: "transparent"
                selectedTextColor: "transparent"
                cursorDelegate: Item {}
                value: root.text
                inputFormatter: text => codeFormatter(text).slice(0, root.cellCount)
                inputMethodHints: Qt.ImhDigitsOnly | Qt.ImhNoPredictiveText
                Accessible.name: root.label
                Accessible.description: root.errorText

                onCursorPositionChanged: {
                    if (cursorPosition !== length)
                        cursorPosition = length;
                }
                onAccepted: root.submitted(text)
                onEdited: text => {
                    root.edited(text);
                    if (text.length === root.cellCount)
                        root.completed(text);
                }
            }
        }

        CodeInputError {
            width: parent.width
            text: root.errorText
        }
    }
}
