#include "core/ui/lists/focus_moves.h"

#include "core/ui/qt_internals.h"

#include <QQuickWindow>

void FocusMoves::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemSceneChange) {
        if (m_window) {
            m_window->disconnect(this);
            m_window->removeEventFilter(this);
        }
        m_window = data.window;
        if (m_window) {
            connect(m_window, &QQuickWindow::activeFocusItemChanged, this, &FocusMoves::follow);
            m_window->installEventFilter(this);
        }
    }
    QQuickItem::itemChange(change, data);
}

bool FocusMoves::eventFilter(QObject* window, QEvent* event)
{
    // Queued, so that a touched button is still there when the finger leaves it.
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchEnd)
        QMetaObject::invokeMethod(this, &FocusMoves::pointerUsed, Qt::QueuedConnection);
    if (event->type() == QEvent::KeyPress && m_area) {
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key == Qt::Key_Tab || key == Qt::Key_Backtab) {
            const QQuickItem* next = m_area->nextItemInFocusChain();
            m_area->setActiveFocusOnTab(m_isScrollable && !m_area->isAncestorOf(next));
        }
    }
    return QQuickItem::eventFilter(window, event);
}

void FocusMoves::follow()
{
    QQuickItem* item = window()->activeFocusItem();
    if (!item || !m_area || (item != m_area && !m_area->isAncestorOf(item)))
        return;
    const Qt::FocusReason reason = lastFocusReason(window());
    // While a form is disabled, Qt gives the focus to an item around it.
    if (m_last && !m_last->isEnabled() && item->isAncestorOf(m_last))
        return;
    const bool isReturn = reason == Qt::PopupFocusReason || reason == Qt::ActiveWindowFocusReason;
    // A control that is enabled again gets the focus back with `OtherFocusReason`.
    if (isReturn || (item == m_last && reason == Qt::OtherFocusReason))
        return;
    m_last = item;
    m_reason = reason;
    Q_EMIT reasonChanged();
    Q_EMIT movedTo(item);
}
