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

// The overlay closes what is pressed beside. It was there first, so it hears later.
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
    QList<QQuickItem*> children; // as they are painted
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
        m_isTaken = isSecond(press);
        if (!m_isTaken) {
            m_sinceFirst.start();
            m_place = press.points().first().scenePosition();
            m_popups = openPopups();
            m_pageBefore = m_page;
            m_pressed = pressableAt(m_window->contentItem(), m_place);
            m_hasPressed = m_pressed;
        }
        return m_isTaken;
    }
    case QEvent::MouseMove:
    case QEvent::TouchUpdate: {
        const auto& move = *static_cast<const QPointerEvent*>(event);
        const QPointF way = move.points().first().scenePosition() - m_place;
        if (way.manhattanLength() > QGuiApplication::styleHints()->startDragDistance())
            m_sinceFirst.invalidate(); // who scrolls may begin at the same place again
        return m_isTaken && event->type() == QEvent::TouchUpdate;
    }
    case QEvent::MouseButtonDblClick:
        return m_isTaken;
    case QEvent::MouseButtonRelease:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel:
        return std::exchange(m_isTaken, false);
    default:
        return false;
    }
}

bool SecondPressFilter::isSecond(const QPointerEvent& press) const
{
    const QStyleHints* hints = QGuiApplication::styleHints();
    const bool isFinger = press.type() == QEvent::TouchBegin;
    const int distance
        = isFinger ? hints->touchDoubleTapDistance() : hints->mouseDoubleClickDistance();
    const QPointF way = press.points().first().scenePosition() - m_place;
    return m_sinceFirst.isValid() && m_sinceFirst.elapsed() < hints->mouseDoubleClickInterval()
        && std::hypot(way.x(), way.y()) <= distance
        && (m_page != m_pageBefore || !(openPopups() - m_popups).isEmpty()
            || isPressedGone(press.points().first().scenePosition()));
}

bool SecondPressFilter::isPressedGone(QPointF place) const
{
    return m_hasPressed
        && (!m_pressed || !m_pressed->isVisible() || !m_pressed->isEnabled()
            || !m_pressed->contains(m_pressed->mapFromScene(place)));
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
