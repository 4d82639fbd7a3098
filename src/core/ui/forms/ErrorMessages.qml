pragma Singleton

import QtQuick

import Orvo.Ui

// The one-line texts for failures.
QtObject {
    function errorMessageFor(failure: var): string {
        // Asked for in any case: a binding that asks for a text follows the language.
        const unknown = qsTr("Unknown error");
        return FailureWording.messageFor(failure) ?? unknown;
    }
}
