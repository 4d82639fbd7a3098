#include "core/ui/popups/dialog_background.h"

#include "core/ui/qt_internals.h"

#include <QKeyEvent>
#include <QQuickWindow>

#include <ranges>

DialogBackground::DialogBackground(QQuickItem* parent)
    : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
}

void DialogBackground::mousePressEvent(QMouseEvent* event)
{
    if (parentItem()->hasActiveFocus())
        event->ignore();
    else
        parentItem()->forceActiveFocus(Qt::MouseFocusReason);
}

// Installs this object as an event filter of the window and of the dialog. The window's filter gets
// all keys, and the dialog that opened last gets them first. The dialog's filter gets only the keys
// that the content doesn't use.
void DialogBackground::itemChange(ItemChange change, const ItemChangeData& data)
{
    QQuickItem::itemChange(change, data);
    if (change == ItemParentHasChanged) {
        if (m_dialog)
            m_dialog->removeEventFilter(this);
        m_dialog = data.item;
        if (m_dialog)
            m_dialog->installEventFilter(this);
    }
    if (change != ItemSceneChange && change != ItemVisibleHasChanged)
        return;
    if (m_window)
        m_window->removeEventFilter(this);
    m_window = isVisible() ? window() : nullptr;
    if (m_window)
        m_window->installEventFilter(this);
}

// Whether the focused item is behind this dialog. Dialogs and menus are sibling items; the topmost
// one is the last.
bool DialogBackground::isAboveFocus() const
{
    const QQuickItem* dialog = parentItem();
    const QQuickItem* other = m_window->activeFocusItem();
    while (other && other->parentItem() != dialog->parentItem())
        other = other->parentItem();
    const QList<QQuickItem*> all = dialog->parentItem()->childItems();
    return !other || all.indexOf(other) < all.indexOf(dialog);
}

// Whether a key moves the focus from `focused`, an item behind the dialog, into the dialog. Tab
// does, and so do Space and Enter, unless the user is typing.
static bool entersDialog(int key, const QQuickItem* focused)
{
    switch (key) {
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        return true;
    case Qt::Key_Space:
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return !focused || !focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    default:
        return false;
    }
}

bool DialogBackground::isPopupAt(QPointF place) const
{
    const QList<QQuickItem*> all = parentItem()->parentItem()->childItems();
    for (const QQuickItem* item : std::views::reverse(all)) {
        if (item->isVisible() && item->isEnabled() && item->contains(item->mapFromScene(place)))
            return popupOf(item); // null for the dimmer behind a dialog
    }
    return false;
}

bool DialogBackground::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Wheel && watched == m_window && parentItem()->parentItem()
        && isPopupAt(static_cast<QWheelEvent*>(event)->position()))
        return static_cast<QObject*>(m_window)->event(event); // bypasses the overlay's event filter
    if (event->type() != QEvent::KeyPress || !isEnabled() || !parentItem()->parentItem())
        return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    const bool isFromBelow = watched == m_window && isAboveFocus();
    if ((key == Qt::Key_Escape || key == Qt::Key_Back) && (isFromBelow || watched == m_dialog)) {
        Q_EMIT escapePressed();
        return true;
    }
    if (!isFromBelow || !entersDialog(key, m_window->activeFocusItem()))
        return false;
    const bool isForward = key != Qt::Key_Backtab;
    parentItem()->nextItemInFocusChain(isForward)->forceActiveFocus(
        isForward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    return true;
}
