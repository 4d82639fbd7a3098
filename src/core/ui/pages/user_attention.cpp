/*
 * Listens to the router location and to all events of the application, and sets one flag that is
 * never reset.
 */
#include "core/ui/pages/user_attention.h"

#include "core/di/service_container.h"
#include "core/domain/router_location_holder.h"

#include <QCoreApplication>
#include <QInputMethodEvent>
#include <QKeyEvent>

UserAttention::UserAttention()
{
    const auto router = services().resolve<RouterLocationHolder>();
    // Compares with the location at construction. Returning there later doesn't clear the flag.
    m_location = router->location.subscribe(
        [this, before = router->location.value()](
            const QString& location) { m_isElsewhere |= location != before; });
    QCoreApplication::instance()->installEventFilter(this);
}

static bool isTyping(const QEvent& event)
{
    if (event.type() == QEvent::InputMethod) {
        const auto& input = static_cast<const QInputMethodEvent&>(event);
        // Text that is still being composed counts as typing too, but an event without any text
        // doesn't.
        return !input.commitString().isEmpty() || !input.preeditString().isEmpty();
    }
    if (event.type() != QEvent::KeyPress)
        return false;
    const auto& key = static_cast<const QKeyEvent&>(event);
    const bool isHeld = key.isAutoRepeat(); // may be the Space key that has pressed a button
    // Shift has no text, and Backspace or Enter gives a control character, so none of them counts.
    return !isHeld && !key.text().isEmpty() && key.text().front().isPrint();
}

bool UserAttention::eventFilter(QObject* /*receiver*/, QEvent* event)
{
    m_isElsewhere |= isTyping(*event);
    // The event still reaches its receiver.
    return false;
}
