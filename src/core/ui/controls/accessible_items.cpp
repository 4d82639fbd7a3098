#include "core/ui/controls/accessible_items.h"

#include <QtQuick/private/qaccessiblequickitem_p.h>
#include <QtQuick/private/qquickaccessibleattached_p.h>
#include <QtQuick/private/qquickitem_p.h>
#include <QtQuick/private/qquickitemview_p.h>
#include <QtQuick/private/qquicktextinput_p.h>

#include <algorithm>

namespace {

// A list keeps rows for reuse among its items, and those that have moved at their former place.
QList<QQuickItem*> childrenInOrder(const QQuickItem* parent)
{
    QList<QQuickItem*> children = parent->childItems();
    auto* list = qobject_cast<QQuickItemView*>(parent->parentItem());
    if (!list || list->contentItem() != parent)
        return children;
    children.removeIf([list](const QQuickItem* child) {
        const QPointF centre = child->position() + child->boundingRect().center();
        return QQuickItemPrivate::get(child)->culled && child != list->currentItem()
            && child != list->itemAt(centre.x(), centre.y());
    });
    std::ranges::sort(
        children, {}, [](const QQuickItem* child) { return std::pair(child->y(), child->x()); });
    return children;
}

void addAccessibleChildren(const QQuickItem* parent, QList<QQuickItem*>& found)
{
    for (QQuickItem* child : childrenInOrder(parent)) {
        if (QQuickItemPrivate::get(child)->isAccessible)
            found.append(child);
        else
            addAccessibleChildren(child, found);
    }
}

class AccessibleItem : public QAccessibleQuickItem {
public:
    using QAccessibleQuickItem::QAccessibleQuickItem;

    QAccessible::Role role() const override
    {
        const auto* given = QQuickAccessibleAttached::attachedProperties(item());
        return given && given->role() != QAccessible::NoRole ? given->role()
                                                             : QAccessibleQuickItem::role();
    }

    int childCount() const override { return int(children().size()); }

    QAccessibleInterface* child(int index) const override
    {
        return QAccessible::queryAccessibleInterface(children().value(index));
    }

    int indexOfChild(const QAccessibleInterface* child) const override
    {
        return int(children().indexOf(child->object()));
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

private:
    QList<QQuickItem*> children() const
    {
        QList<QQuickItem*> found;
        addAccessibleChildren(item(), found);
        return found;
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
