import QtQuick

import Orvo.Router

// The view of an open page or dialog. Where a required property is missing or of the wrong kind,
// the fallback takes its place.
Loader {
    id: root

    required property var page

    focus: true
    Component.onCompleted: {
        setSource(page.view, page.inputs);
        if (status === Loader.Error)
            setSource(page.fallback);
    }

    Connections {
        target: AppRouter

        function onOpenedAgain(key) {
            if (key === root.page.key && root.item?.openAgain) // qmllint disable
                root.item.openAgain(); // qmllint disable
        }
    }
}
