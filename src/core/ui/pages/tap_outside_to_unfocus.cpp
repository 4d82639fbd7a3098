#include "core/ui/pages/tap_outside_to_unfocus.h"

#include "core/platform/mobile_platform.h"
#include "core/ui/controls/kit_control.h"

#include <QMouseEvent>
#include <QQuickWindow>

#include <algorithm>

// The whole field around an editor, with its frame, label and buttons.
static const QQuickItem* fieldOf(const QQuickItem* editor)
{
    const QQuickItem* field = editor->parentItem();
    while (!field->isFocusScope())
        field = field->parentItem();
    return field;
}

static bool isButton(const QQuickItem* item)
{
    return std::ranges::any_of(item->childItems(),
        [](const QQuickItem* child) { return child->inherits("QQuickMouseArea"); });
}

// Whether a press on this item leaves the focus in a text field. On phones only buttons with
// `Qt::TabFocus` do, such as "Send".
static bool keepsFieldFocus(const QQuickItem* item)
{
    const auto* control = qobject_cast<const QQuickControl*>(item);
    if (!control)
        return false;
    if (!isMobilePlatform())
        return isButton(item) || item->inherits("QQuickScrollBar");
    return (control->focusPolicy() & Qt::StrongFocus) == Qt::TabFocus && isButton(item);
}

// The mouse area of a button can be larger than the button.
static bool isHit(const QQuickItem* button, QPointF scenePosition)
{
    const auto contains
        = [&](const QQuickItem* item) { return item->contains(item->mapFromScene(scenePosition)); };
    return contains(button)
        || std::ranges::any_of(button->childItems(), [&](const QQuickItem* child) {
               return child->inherits("QQuickMouseArea") && contains(child);
           });
}

// Whether there is a button at this position that leaves the focus in a text field, even if the
// button is disabled.
static bool hitsFocusKeepingButton(const QQuickItem* item, QPointF scenePosition)
{
    if (!item->isVisible())
        return false;
    if (keepsFieldFocus(item) && isHit(item, scenePosition))
        return true;
    return std::ranges::any_of(item->childItems(),
        [&](const QQuickItem* child) { return hitsFocusKeepingButton(child, scenePosition); });
}

TapOutsideToUnfocus::TapOutsideToUnfocus(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemIsFocusScope);
    setFiltersChildMouseEvents(true);
    setAcceptedMouseButtons(Qt::AllButtons);
}

bool TapOutsideToUnfocus::childMouseEventFilter(QQuickItem*, QEvent* event)
{
    // For touches, this isn't a QMouseEvent.
    if (event->type() == QEvent::MouseButtonPress)
        unfocus(static_cast<QSinglePointEvent*>(event)->scenePosition());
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
    if (auto* control = qobject_cast<KitControl*>(focused))
        control->setFocusReason(Qt::MouseFocusReason);
    if (!focused || !focused->flags().testFlag(ItemAcceptsInputMethod))
        return;
    const QQuickItem* field = fieldOf(focused);
    if (!field->contains(field->mapFromScene(scenePosition))
        && !hitsFocusKeepingButton(this, scenePosition))
        focused->setFocus(false, Qt::MouseFocusReason);
}

// Tab arrives here only if no enabled control has the focus.
void TapOutsideToUnfocus::keyPressEvent(QKeyEvent* event)
{
    const bool isForward = event->key() == Qt::Key_Tab;
    QQuickItem* last = scopedFocusItem();
    if (!last || (!isForward && event->key() != Qt::Key_Backtab)) {
        event->ignore();
        return;
    }
    while (last->isFocusScope() && last->scopedFocusItem())
        last = last->scopedFocusItem();
    last->nextItemInFocusChain(isForward)->forceActiveFocus(
        isForward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
}
