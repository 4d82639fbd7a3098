import QtQuick

import Orvo.Router

// The view of an open page or dialog. If a required property is missing or has the wrong type, the
// fallback is shown instead.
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
