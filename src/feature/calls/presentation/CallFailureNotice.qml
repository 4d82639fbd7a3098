import Orvo.Calls
import Orvo.Ui

// What has gone wrong in a call, with its connection or the user's devices.
InlineErrorMessage {
    required property callControlsState state

    visible: !state.isConnected || state.hasFailed || state.lacksMicrophone
    text: {
        if (!state.isConnected)
            return qsTr("No connection. Orvo is reconnecting…");
        return state.lacksMicrophone ? qsTr("No microphone") : qsTr("Something went wrong, try again.");
    }
}
