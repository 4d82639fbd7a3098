pragma Singleton

import QtQuick

import Orvo.Ui

// The texts that are shown for failures.
QtObject {
    function errorMessageFor(failure: var): string {
        // Always calls qsTr(), so that bindings to this function are updated when the language
        // changes.
        const unknown = qsTr("Unknown error");
        return FailureWording.messageFor(failure) ?? unknown;
    }
}
