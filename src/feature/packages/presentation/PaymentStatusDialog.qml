import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// Open while the user pays for the package in the browser, and then shows the outcome.
TitledDialog {
    id: root

    property PaymentStatusDialogCubit cubit: PaymentStatusDialogCubit {}
    readonly property bool isProcessing: cubit.state === DialogActionStatus.Processing

    implicitWidth: 550
    title: qsTr("Processing Payment")

    // Has the focus during the payment, so that a space that is typed too early doesn't press the
    // button.
    AppText {
        visible: root.isProcessing
        focus: root.isProcessing
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("Do not close this window until the payment process is complete")
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    ProcessStatusButton {
        status: root.cubit.state
        successText: qsTr("Payment processed successfully")
        errorText: qsTr("An error occurred during the payment process")
        Layout.fillWidth: true
    }

    PrimaryButton {
        text: qsTr("Close")
        loading: root.isProcessing
        focus: !root.isProcessing
        action: () => AppNavigator.closeRequested(root)
        Layout.fillWidth: true
    }
}
