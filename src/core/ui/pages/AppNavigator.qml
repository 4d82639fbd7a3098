pragma Singleton

import QtQuick

// Requests to the router, which handles these signals. `attached` contains the properties of the
// requested view, such as `{ groupId: 5, groupName: "Sales" }`, or is `undefined`.
QtObject {
    // Replaces the current page by the page at `location`, such as "/sign-in".
    signal goRequested(string location, var attached)

    // Opens the named page or dialog over the current one.
    signal pushRequested(string name, var attached)

    // Like pushRequested, but for a route whose path contains values, such as the ID of a user.
    signal pushWithValuesRequested(string name, var values, var attached)

    // Opens a dialog or the call screen of a chat. Their paths contain the interlocutor.
    signal chatDialogRequested(string name, var interlocutor, var attached)

    // Opens the chat with an Interlocutor over the current page.
    signal chatRequested(var interlocutor)

    // Closes the page or dialog that contains `view`, even if another one covers it.
    signal closeRequested(Item view)

    // Like closeRequested, but for close and back buttons: the user is asked first if a form has
    // unsaved changes.
    signal leaveRequested(Item view)

    // Reports whether the form around `view` has unsaved changes. Emitted by `UnsavedChanges`.
    signal changesReported(Item view, bool hasChanges)
}
