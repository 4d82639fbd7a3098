pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The open dialogs, each over the page and the dialogs below it. Escape and a press beside one
// close it.
Item {
    id: root

    Instantiator {
        model: AppRouter.dialogs

        DialogPopup {
            id: dialog

            required property var item

            parent: root
            isAsked: item.isAsked
            isSheet: item.isSheet
            visible: true
            enabled: root.enabled
            closePolicy: enabled ? T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose
            onEnabledChanged: {
                if (enabled && isAsked)
                    forceActiveFocus();
            }
            onClosed: AppRouter.close(item.key)

            contentItem: RoutedView {
                page: dialog.item
            }
        }
    }
}
