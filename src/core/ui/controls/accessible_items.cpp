#include "core/ui/controls/accessible_items.h"

#include <QtQuick/private/qaccessiblequickitem_p.h>
#include <QtQuick/private/qquickaccessibleattached_p.h>

namespace {

class AccessibleItem : public QAccessibleQuickItem {
public:
    using QAccessibleQuickItem::QAccessibleQuickItem;

    QAccessible::Role role() const override
    {
        const auto* given = QQuickAccessibleAttached::attachedProperties(item());
        return given && given->role() != QAccessible::NoRole ? given->role()
                                                             : QAccessibleQuickItem::role();
    }

    QAccessible::State state() const override
    {
        QAccessible::State state = QAccessibleQuickItem::state();
        state.disabled = !item()->isEnabled();
        return state;
    }
};

QAccessibleInterface* createInterface(const QString& /*className*/, QObject* object)
{
    auto* item = qobject_cast<QQuickItem*>(object);
    return item ? new AccessibleItem(item) : nullptr;
}

} // namespace

void installAccessibleItems()
{
    QAccessible::installFactory(createInterface);
}
