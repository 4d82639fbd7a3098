#include "core/ui/popups/second_press_filter.h"

#include "core/ui/qt_internals.h"

#include <QGuiApplication>
#include <QPointerEvent>
#include <QQuickWindow>
#include <QStyleHints>

#include <algorithm>
#include <ranges>

SecondPressFilter::SecondPressFilter(QQuickItem* parent)
    : QQuickItem(parent)
{
}

// Qt calls the newest event filter first. So this filter runs before the overlay's filter, which
// closes popups on a press outside them.
void SecondPressFilter::setOverlay(QQuickItem* overlay)
{
    if (m_window)
        m_window->removeEventFilter(this);
    m_overlay = overlay;
    m_window = overlay ? overlay->window() : nullptr;
    if (m_window)
        m_window->installEventFilter(this);
}

static const QQuickItem* pressableAt(QQuickItem* item, QPointF place)
{
    const bool isThere = item->contains(item->mapFromScene(place));
    if (!item->isVisible() || !item->isEnabled() || (item->clip() && !isThere))
        return nullptr;
    QList<QQuickItem*> children; // in the order in which they are painted
    for (QQuickItem* child : item->childItems())
        children.insert(std::ranges::upper_bound(children, child->z(), {}, &QQuickItem::z), child);
    for (QQuickItem* child : std::views::reverse(children)) {
        if (const QQuickItem* found = pressableAt(child, place))
            return found;
    }
    return isThere && item->acceptedMouseButtons().testFlag(Qt::LeftButton) ? item : nullptr;
}

bool SecondPressFilter::eventFilter(QObject* /*window*/, QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::TouchBegin: {
        const auto& press = *static_cast<const QPointerEvent*>(event);
        m_isSuppressing = isSecond(press);
        if (!m_isSuppressing) {
            m_place = press.points().first().scenePosition();
            m_firstClick = recordPress(press, pressableAt(m_window->contentItem(), m_place));
            m_hasFirstItem = m_firstClick.item;
        }
        return m_isSuppressing;
    }
    case QEvent::MouseMove:
    case QEvent::TouchUpdate: {
        const auto& move = *static_cast<const QPointerEvent*>(event);
        const QPointF movement = move.points().first().scenePosition() - m_place;
        if (movement.manhattanLength() > QGuiApplication::styleHints()->startDragDistance())
            m_firstClick.time.reset(); // the press after a drag isn't a second one
        return m_isSuppressing && event->type() == QEvent::TouchUpdate;
    }
    case QEvent::MouseButtonDblClick:
        return m_isSuppressing;
    case QEvent::MouseButtonRelease:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel:
        return std::exchange(m_isSuppressing, false);
    case QEvent::KeyPress:
        return isSecond(*static_cast<const QKeyEvent*>(event));
    default:
        return false;
    }
}

SecondPressFilter::Press SecondPressFilter::recordPress(
    const QInputEvent& press, const QQuickItem* item) const
{
    return {.time = press.timestamp(), .popups = openPopups(), .page = m_page, .item = item};
}

bool SecondPressFilter::hasOpenedSomething(const Press& press) const
{
    return m_page != press.page || !(openPopups() - press.popups).isEmpty();
}

static bool isWithinDoubleClick(quint64 firstTime, const QInputEvent& next)
{
    const int interval = QGuiApplication::styleHints()->mouseDoubleClickInterval();
    return next.timestamp() - firstTime < quint64(interval);
}

static bool isPressing(const QKeyEvent& key, const QQuickItem* focused)
{
    const bool isWriting = focused && focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter
        || (key.key() == Qt::Key_Space && !isWriting);
}

static bool isByUser(Qt::FocusReason reason)
{
    return reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason
        || reason == Qt::MouseFocusReason;
}

bool SecondPressFilter::isSecond(const QKeyEvent& press)
{
    const QQuickItem* focused = m_window->activeFocusItem();
    if (!isPressing(press, focused)) {
        m_firstKey.time.reset(); // the press after another key isn't a second one
        return false;
    }
    const bool isQuick
        = m_firstKey.time && (press.isAutoRepeat() || isWithinDoubleClick(*m_firstKey.time, press));
    const bool hasFocusMoved = focused != m_firstKey.item && !isByUser(lastFocusReason(m_window));
    const bool isFirstItemGone = !m_firstKey.item || !m_firstKey.item->isVisible();
    if (isQuick && hasFocusMoved && (isFirstItemGone || hasOpenedSomething(m_firstKey))) {
        m_firstKey.time = press.timestamp(); // also suppresses a third press
        return true;
    }
    if (!press.isAutoRepeat())
        m_firstKey = recordPress(press, focused);
    return false;
}

bool SecondPressFilter::isSecond(const QPointerEvent& press) const
{
    const QStyleHints* hints = QGuiApplication::styleHints();
    const bool isFinger = press.type() == QEvent::TouchBegin;
    const int distance
        = isFinger ? hints->touchDoubleTapDistance() : hints->mouseDoubleClickDistance();
    const QPointF movement = press.points().first().scenePosition() - m_place;
    return m_firstClick.time && isWithinDoubleClick(*m_firstClick.time, press)
        && std::hypot(movement.x(), movement.y()) <= distance
        && (hasOpenedSomething(m_firstClick)
            || isFirstItemGone(press.points().first().scenePosition()));
}

bool SecondPressFilter::isFirstItemGone(QPointF place) const
{
    return m_hasFirstItem
        && (!m_firstClick.item || !m_firstClick.item->isVisible() || !m_firstClick.item->isEnabled()
            || !m_firstClick.item->contains(m_firstClick.item->mapFromScene(place)));
}

QSet<const QObject*> SecondPressFilter::openPopups() const
{
    QSet<const QObject*> popups;
    for (const QQuickItem* item : m_overlay->childItems()) {
        if (const QObject* popup = popupOf(item); isOpenForPresses(popup))
            popups.insert(popup);
    }
    return popups;
}
