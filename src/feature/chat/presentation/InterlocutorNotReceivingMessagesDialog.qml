import Orvo.Ui

// Says that a text was not delivered. The composer shows the text again.
AppDialog {
    id: root

    property bool isByStrangerRule: false

    title: isByStrangerRule ? qsTr("This person does not accept messages from strangers") : qsTr("This person is not receiving messages")

    PrimaryButton {
        text: qsTr("OK")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }
}
