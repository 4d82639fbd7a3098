/*
 * Finds the nearest controller by walking up the visual parents, starting at the item that the
 * scope is attached to.
 */
#include "core/ui/notices/snackbar_scope.h"

#include <QQuickItem>

SnackbarController* SnackbarScope::controller() const
{
    for (auto* view = qobject_cast<QQuickItem*>(parent()); view; view = view->parentItem()) {
        // With false, no scope is created for items that have none.
        const auto* scope = qobject_cast<const SnackbarScope*>(
            qmlAttachedPropertiesObject<SnackbarScope>(view, false));
        if (scope && scope->m_controller)
            return scope->m_controller;
    }
    return nullptr;
}
