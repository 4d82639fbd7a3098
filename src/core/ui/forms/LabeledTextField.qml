import QtQuick

import Orvo.Ui

// A text field for forms. Its label moves above the text, and the first error is shown below the
// box. `text` is set by the state holder; `edited` reports what the user types.
FocusScope {
    id: root

    required property string label
    // Shown instead of the label until the label moves up.
    property string hint
    property string text
    // A list of FieldError from the last validation.
    property var errors: []
    property bool showErrors: true

    property bool readOnly: false
    property bool obscureText: false
    property bool optional: false
    property bool floatLabelOnFocus: true
    property int maxLength: 32767
    property int inputMethodHints: Qt.ImhNone
    property alias inputFormatter: input.inputFormatter

    property int accessibleRole: Accessible.EditableText
    // Screen readers read this after the text, for example a suggestion. If it is empty, they read
    // the error or the explanation.
    property string announcement
    property string explanation // of the field, for screen readers

    property string suffixIcon
    property string suffixName
    property var suffixAction: null

    readonly property alias editor: input
    // The parent item for a list of suggestions.
    readonly property alias box: box

    // Scrolls to the error text after it has unfolded. Started by WrongFields.
    readonly property ScrollIntoView scrollToError: ScrollIntoView {
        item: root
        isShown: false
        interval: column.duration + 50
    }

    readonly property bool hasErrors: errors.length > 0
    readonly property bool isFocused: input.isInUse
    readonly property bool isRaised: input.length > 0 || input.preeditText !== "" || (floatLabelOnFocus && isFocused)

    signal edited(string text)
    signal submitted(string text)

    implicitWidth: 320
    implicitHeight: column.implicitHeight

    AnimatedReveal {
        id: column

        // The previous errors, which are still shown while the error text is being hidden.
        property var lastErrors: []

        width: parent.width
        shown: root.hasErrors && root.showErrors
        duration: 250
        hidingDuration: 300
        fadeCurve: [0.55, 0.085, 0.68, 0.53, 1, 1]

        FieldBox {
            id: box

            implicitHeight: 68
            editor: input
            isFocused: root.isFocused
            hasErrors: root.hasErrors

            Item {
                id: content

                // The y coordinate of a line with this height. The alignment is -1 at the top and 1
                // at the bottom.
                function lineY(alignment: real, lineHeight: real): real {
                    return (height - lineHeight) / 2 * (1 + alignment);
                }

                anchors.fill: parent
                anchors.leftMargin: 20
                anchors.topMargin: 8
                anchors.bottomMargin: 10

                FieldLabel {
                    y: content.lineY(root.isRaised ? -0.8 : 0, height)
                    width: content.width - (root.suffixIcon ? 40 : 20)
                    text: !root.isRaised && root.hint ? root.hint : root.label
                    isRaised: root.isRaised
                    optional: root.optional

                    Behavior on y {
                        NumberAnimation {
                            duration: 200
                        }
                    }
                }

                FieldInput {
                    id: input

                    width: content.width - (root.suffixIcon ? 52 : 20)
                    // As high as the box, so that clicks above and below the text set the cursor,
                    // too.
                    height: content.height
                    topPadding: content.lineY(root.isRaised ? 0.8 : 0, font.pixelSize) - (contentHeight - font.pixelSize) / 2
                    focus: true
                    value: root.text
                    font: AppTheme.formFields.inputStyle.font
                    color: root.enabled ? AppTheme.textDark : FormColors.disabledText
                    cursor: AppTheme.formFields.cursor
                    readOnly: root.readOnly
                    echoMode: root.obscureText ? TextInput.Password : TextInput.Normal
                    passwordCharacter: "*"
                    maximumLength: root.maxLength
                    inputMethodHints: root.inputMethodHints
                    Accessible.role: root.accessibleRole
                    Accessible.name: root.label
                    Accessible.description: root.announcement || (column.shown ? ErrorMessages.errorMessageFor(root.errors[0]) : root.explanation)

                    onEdited: text => root.edited(text)
                    onAccepted: root.submitted(text)

                    Behavior on topPadding {
                        NumberAnimation {
                            duration: 200
                        }
                    }
                }
            }

            FieldTrailingIcon {
                anchors.right: parent.right
                anchors.rightMargin: 16
                anchors.verticalCenter: parent.verticalCenter
                visible: root.suffixIcon !== ""
                icon: root.suffixIcon
                tint: root.enabled ? "transparent" : FormColors.disabledIcon
                text: root.suffixName
                action: root.suffixAction
                onPressedChanged: {
                    if (pressed)
                        input.forceActiveFocus(Qt.MouseFocusReason);
                }
            }
        }

        body: FieldErrorText {
            errors: column.lastErrors // qmllint disable unqualified
        }
    }

    onErrorsChanged: {
        if (errors.length > 0)
            column.lastErrors = errors;
    }
}
