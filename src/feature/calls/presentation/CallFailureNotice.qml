import Orvo.Calls
import Orvo.Ui

// Shows a problem with the connection of a call or with the user's devices.
InlineErrorMessage {
    required property callControlsState state

    visible: !state.isConnected || state.hasFailed || state.lacksMicrophone || state.lacksCamera || state.lacksScreens
    text: {
        if (!state.isConnected)
            return qsTr("No connection. Orvo is reconnecting…");
        if (state.lacksMicrophone)
            return qsTr("No microphone");
        if (state.lacksCamera)
            return qsTr("No camera");
        return state.lacksScreens ? qsTr("This desktop can't share its screen.") : qsTr("Something went wrong, try again.");
    }
}
