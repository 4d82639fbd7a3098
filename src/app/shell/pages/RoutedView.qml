import QtQuick

// The view of an open page or dialog. Where a required property is missing or of the wrong kind,
// the fallback takes its place.
Loader {
    required property var page

    focus: true
    Component.onCompleted: {
        setSource(page.view, page.inputs);
        if (status === Loader.Error)
            setSource(page.fallback);
    }
}
