pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The open dialogs, each over the page and the dialogs below it. Escape and a press beside one
// close it, but for a form with changes: there a press does nothing.
Item {
    id: root

    Instantiator {
        model: AppRouter.dialogs

        DialogPopup {
            id: dialog

            required property var item

            readonly property RoutedView view: contentItem as RoutedView

            parent: root
            isAsked: item.isAsked
            isSheet: item.isSheet
            visible: true
            enabled: root.enabled
            closePolicy: enabled && !view.hasChanges && !view.closesByButtonOnly ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose
            escapeAction: () => view.closesByButtonOnly || AppRouter.leave(item.key)
            onEnabledChanged: {
                if (enabled && isAsked)
                    forceActiveFocus();
            }
            onOpened: {
                if (isAsked && !AppTheme.isMobilePlatform)
                    FirstControl.takeKeyboard(contentItem.parent);
            }
            onClosed: AppRouter.close(item.key)

            contentItem: RoutedView {
                page: dialog.item
            }
        }
    }
}
