import QtQuick
import QtQuick.Layouts

import Orvo.Registration
import Orvo.Ui

// A step that asks for a code. The two steps that use it set the texts.
FocusScope {
    id: root

    property ConfirmCodeCubit cubit
    readonly property registrationConfirmState state: cubit.state
    required property string title // may be empty
    required property string explanation
    property var explanationValues: []
    required property string codeLabel
    required property string resendText

    focus: true
    implicitHeight: column.implicitHeight

    ColumnLayout {
        id: column

        width: parent.width
        spacing: 32

        FormCard {
            Layout.fillWidth: true

            ColumnLayout {
                spacing: 16

                AppText {
                    Layout.fillWidth: true
                    visible: root.title !== ""
                    style: AppTextStyles.bold26
                    text: root.title
                    wrapMode: Text.Wrap
                    Accessible.role: Accessible.Heading
                }

                TaggedText {
                    Layout.fillWidth: true
                    style: AppTextStyles.regular16
                    text: root.explanation
                    values: root.explanationValues
                }

                CodeInput {
                    id: code

                    Layout.fillWidth: true
                    Layout.topMargin: 16
                    focus: true
                    label: root.codeLabel
                    text: root.state.code.value
                    errorText: root.state.code.errors.length > 0 ? ErrorMessages.errorMessageFor(root.state.code.errors[0]) : ""
                    inputFormatter: text => text.replace(/[^0-9]/g, "")
                    onEdited: text => root.cubit.changeCode(text)
                    onSubmitted: root.cubit.confirmCode()
                }

                InlineFailure {
                    Layout.fillWidth: true
                    failure: root.state.apiError
                    withIcon: false
                }
            }
        }

        RowLayout {
            spacing: 4

            AppText {
                Layout.maximumWidth: Math.ceil(implicitWidth)
                Layout.fillWidth: true
                style: AppTextStyles.regular14
                text: root.resendText
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }

            AnimatedLinkText {
                readonly property bool canResend: root.state.resendActive && !root.state.isLoading

                style: canResend ? AppTextStyles.bold14 : AppTextStyles.bold14.withColor(FormColors.disabledText)
                text: qsTr("Resend")
                action: canResend ? resend : null

                function resend() {
                    root.cubit.resendCode();
                    code.editor.forceActiveFocus();
                }
            }

            Item {
                Layout.fillWidth: true
            }

            PrimaryButton {
                text: qsTr("Next")
                loading: root.state.isLoading
                action: root.state.isProcessingCodeUpdate ? null : () => root.cubit.confirmCode()
            }
        }
    }
}
