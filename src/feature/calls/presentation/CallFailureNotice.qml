import Orvo.Calls
import Orvo.Ui

// What has gone wrong with the user's devices in a call.
InlineErrorMessage {
    required property callControlsState state

    visible: state.hasFailed || state.lacksMicrophone
    text: state.lacksMicrophone ? qsTr("No microphone") : qsTr("Something went wrong, try again.")
}
