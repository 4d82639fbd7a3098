pragma Singleton

import QtQuick

// What controls ask of the router, which listens here: the controls don't know the routes' views.
// They name the properties that the view needs, such as `{ groupId: 5, groupName: "Sales" }`;
// `undefined` stands for none.
QtObject {
    // Shows the page at this location, such as "/sign-in", in place of the current one.
    signal goRequested(string location, var attached)

    // Opens the named page or dialog over the current one.
    signal pushRequested(string name, var attached)

    // The same for one whose location has values, such as whose profile it is.
    signal pushWithValuesRequested(string name, var values, var attached)

    // Opens a dialog of this chat, or its call screen, which both know it by their location.
    signal chatDialogRequested(string name, var interlocutor, var attached)

    // Opens the chat with an Interlocutor over the current page.
    signal chatRequested(var interlocutor)

    // Closes the page or dialog that this view stands on, wherever that lies.
    signal closeRequested(Item view)

    // The same by a cross or a way back: where a form has changes, the user is asked first.
    signal leaveRequested(Item view)

    // Whether the form around this view has changes that aren't saved: use `UnsavedChanges`.
    signal changesReported(Item view, bool hasChanges)
}
