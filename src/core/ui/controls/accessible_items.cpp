#include "core/ui/controls/accessible_items.h"

#include <QtQuick/private/qaccessiblequickitem_p.h>
#include <QtQuick/private/qquickaccessibleattached_p.h>
#include <QtQuick/private/qquicktextinput_p.h>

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
        // Not `Accessible.passwordEdit`: with that Qt hides the name too.
        state.passwordEdit = item()->property("echoMode").toInt() != QQuickTextInput::Normal;
        return state;
    }

    QString text(QAccessible::Text kind) const override
    {
        const QString text = QAccessibleQuickItem::text(kind);
        const bool isSecret = kind == QAccessible::Value && state().passwordEdit;
        return isSecret ? QString(text.size(), u'*') : text;
    }

    QString text(int start, int end) const override
    {
        return state().passwordEdit ? text(QAccessible::Value).mid(start, end - start)
                                    : QAccessibleQuickItem::text(start, end);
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
