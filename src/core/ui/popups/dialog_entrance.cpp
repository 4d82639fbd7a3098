#include "core/ui/popups/dialog_entrance.h"

#include <QKeyEvent>
#include <QQuickWindow>

DialogEntrance::DialogEntrance(QQuickItem* parent)
    : QQuickItem(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
}

void DialogEntrance::mousePressEvent(QMouseEvent* /*event*/)
{
    parentItem()->forceActiveFocus(Qt::MouseFocusReason);
}

// The dialog that opened last hears of Tab first.
void DialogEntrance::itemChange(ItemChange change, const ItemChangeData& data)
{
    QQuickItem::itemChange(change, data);
    if (change != ItemSceneChange && change != ItemVisibleHasChanged)
        return;
    if (m_window)
        m_window->removeEventFilter(this);
    m_window = isVisible() ? window() : nullptr;
    if (m_window)
        m_window->installEventFilter(this);
}

// Dialogs and menus lie beside each other in the window, the one on top last.
bool DialogEntrance::isAboveKeyboard() const
{
    const QQuickItem* dialog = parentItem();
    const QQuickItem* other = m_window->activeFocusItem();
    while (other && other->parentItem() != dialog->parentItem())
        other = other->parentItem();
    const QList<QQuickItem*> all = dialog->parentItem()->childItems();
    return !other || all.indexOf(other) < all.indexOf(dialog);
}

bool DialogEntrance::eventFilter(QObject* /*window*/, QEvent* event)
{
    if (event->type() != QEvent::KeyPress || !isEnabled() || !parentItem()->parentItem())
        return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    const bool isForward = key == Qt::Key_Tab;
    if ((!isForward && key != Qt::Key_Backtab) || !isAboveKeyboard())
        return false;
    parentItem()->nextItemInFocusChain(isForward)->forceActiveFocus(
        isForward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    return true;
}
