/*
 * Passes the view and its deceleration on to setWheelDeceleration().
 */
#include "core/ui/lists/wheel_scrolling.h"

#include "core/ui/qt_internals.h"

void WheelScrolling::setDeceleration(QQuickItem* view, qreal deceleration)
{
    setWheelDeceleration(view, deceleration);
}
