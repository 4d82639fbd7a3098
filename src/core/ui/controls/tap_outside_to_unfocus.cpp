/*
 * Takes the focus from a text input when the mouse is pressed outside it. Presses on children
 * arrive through the event filter, presses on free space through mousePressEvent(), and both only
 * pass through on their way to other items.
 */
#include "core/ui/controls/tap_outside_to_unfocus.h"

#include <QMouseEvent>
#include <QQuickWindow>

TapOutsideToUnfocus::TapOutsideToUnfocus(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemIsFocusScope);
    setFiltersChildMouseEvents(true);
    setAcceptedMouseButtons(Qt::AllButtons);
}

bool TapOutsideToUnfocus::childMouseEventFilter(QQuickItem*, QEvent* event)
{
    if (event->type() == QEvent::MouseButtonPress)
        unfocus(static_cast<QMouseEvent*>(event)->scenePosition());
    return false;
}

void TapOutsideToUnfocus::mousePressEvent(QMouseEvent* event)
{
    unfocus(event->scenePosition());
    event->ignore();
}

void TapOutsideToUnfocus::unfocus(QPointF scenePosition) const
{
    QQuickItem* focused = window()->activeFocusItem();
    // Controls without text input keep their focus. The position is mapped first because
    // contains() expects the item's own coordinates.
    if (focused && focused->flags().testFlag(ItemAcceptsInputMethod)
        && !focused->contains(focused->mapFromScene(scenePosition)))
        focused->setFocus(false, Qt::MouseFocusReason);
}
