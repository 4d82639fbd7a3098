#include "core/ui/lists/focus_moves.h"

#include <QtQuick/private/qquickwindow_p.h>

void FocusMoves::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemSceneChange) {
        disconnect(m_following);
        if (data.window) {
            m_following = connect(
                data.window, &QQuickWindow::activeFocusItemChanged, this, &FocusMoves::follow);
        }
    }
    QQuickItem::itemChange(change, data);
}

void FocusMoves::follow()
{
    QQuickItem* item = window()->activeFocusItem();
    if (!item || !m_area || (item != m_area && !m_area->isAncestorOf(item)))
        return;
    const Qt::FocusReason reason
        = QQuickWindowPrivate::get(window())->deliveryAgentPrivate()->lastFocusReason;
    const bool isReturn = reason == Qt::PopupFocusReason || reason == Qt::ActiveWindowFocusReason;
    // A control that was disabled for a while gets it back without a reason.
    if (isReturn || (item == m_last && reason == Qt::OtherFocusReason))
        return;
    m_last = item;
    m_reason = reason;
    Q_EMIT reasonChanged();
    Q_EMIT movedTo(item);
}
