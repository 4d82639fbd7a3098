pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The open dialogs, each over the page and the dialogs below it. Escape or a click outside closes a
// dialog, but a click does nothing if the dialog has unsaved changes. A dialog that is covered by a
// page is hidden, not closed.
Item {
    id: root

    function topRequested(): DialogPopup {
        for (let i = dialogs.count - 1; i >= 0; --i) {
            const dialog = dialogs.objectAt(i) as DialogPopup;
            if (dialog.isRequested && dialog.visible)
                return dialog;
        }
        return null;
    }

    Instantiator {
        id: dialogs

        model: AppRouter.dialogs
        // Returns the focus to the popup below. Newer versions of Qt don't if a popup is destroyed.
        onObjectRemoved: (index, dialog) => dialog.close()

        DialogPopup {
            id: dialog

            required property var item

            parent: root
            isRequested: item.isRequested
            isSheet: item.isSheet
            visible: item.isShown
            enabled: root.enabled
            closePolicy: enabled && !item.hasChanges && !item.closesByButtonOnly ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose
            escapeAction: () => item.closesByButtonOnly || AppRouter.leave(item.key)
            onEnabledChanged: {
                if (enabled && isRequested)
                    forceActiveFocus();
            }
            onOpened: {
                if (isRequested && !AppTheme.isMobilePlatform)
                    FirstControl.takeFocus(contentItem.parent);
            }
            onClosed: {
                if (item.isShown)
                    AppRouter.close(item.key);
            }

            contentItem: RoutedView {
                page: dialog.item
            }
        }
    }
}
