#include "core/ui/popups/second_press_filter.h"

#include <QGuiApplication>
#include <QPointerEvent>
#include <QQuickWindow>
#include <QStyleHints>
#include <QtQuick/private/qquickitem_p.h>
#include <QtQuickTemplates2/private/qquickoverlay_p.h>
#include <QtQuickTemplates2/private/qquickpopup_p.h>

#include <ranges>

SecondPressFilter::SecondPressFilter(QQuickItem* parent)
    : QQuickItem(parent)
{
}

void SecondPressFilter::itemChange(ItemChange change, const ItemChangeData& data)
{
    QQuickItem::itemChange(change, data);
    if (change != ItemSceneChange)
        return;
    if (m_window)
        m_window->removeEventFilter(this);
    m_window = data.window;
    if (m_window) {
        QQuickOverlay::overlay(m_window); // that closes what is pressed beside: it hears later
        m_window->installEventFilter(this);
    }
}

static const QQuickItem* pressableAt(QQuickItem* item, QPointF place)
{
    const bool isThere = item->contains(item->mapFromScene(place));
    if (!item->isVisible() || !item->isEnabled() || (item->clip() && !isThere))
        return nullptr;
    const QList<QQuickItem*> children = QQuickItemPrivate::get(item)->paintOrderChildItems();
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

// Those that a press can choose something in or close, so not the bubbles that explain something.
QSet<const QQuickPopup*> SecondPressFilter::openPopups() const
{
    QSet<const QQuickPopup*> popups;
    for (const QQuickItem* item : QQuickOverlay::overlay(m_window)->childItems()) {
        const auto* popup = qobject_cast<const QQuickPopup*>(item->parent());
        if (popup && popup->isVisible()
            && (popup->isModal() || popup->closePolicy().testFlag(QQuickPopup::CloseOnPressOutside)
                || popup->closePolicy().testFlag(QQuickPopup::CloseOnPressOutsideParent)))
            popups.insert(popup);
    }
    return popups;
}
