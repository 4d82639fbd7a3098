#include "core/ui/controls/accessible_items.h"

#include <QTextBoundaryFinder>
#include <QtQuick/private/qaccessiblequickitem_p.h>
#include <QtQuick/private/qquickaccessibleattached_p.h>
#include <QtQuick/private/qquickitem_p.h>
#include <QtQuick/private/qquickitemview_p.h>
#include <QtQuick/private/qquicktextedit_p.h>
#include <QtQuick/private/qquicktextinput_p.h>

#include <algorithm>
#include <memory>
#include <tuple>
#include <utility>

namespace {

// The children in reading order. Qt's list views also contain pooled rows, which are left out here,
// and keep moved rows in their old order.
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
    // Newer versions of Qt make all rows that are created in view accessible, and no others.
    for (QQuickItem* row : children) {
        const auto* attached = QQuickAccessibleAttached::attachedProperties(row);
        QQuickItemPrivate::get(row)->isAccessible
            = attached && attached->role() != QAccessible::NoRole;
    }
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

// The start and end of the word or sentence at `place`. If `place` is -1 or the end of the text,
// returns the last word or sentence.
std::pair<int, int> unitAround(int place, const QString& text, QTextBoundaryFinder edges)
{
    const int length = int(text.size());
    const auto isEdge = [&](int position) {
        edges.setPosition(position);
        return position <= 0 || position >= length
            || edges.boundaryReasons().testAnyFlags(
                QTextBoundaryFinder::StartOfItem | QTextBoundaryFinder::EndOfItem);
    };
    int start = place >= 0 && place < length ? place : std::max(0, length - 1);
    while (!isEdge(start))
        --start;
    int end = std::min(start + 1, length);
    while (!isEdge(end))
        ++end;
    return {start, end};
}

// The text of the first visible heading.
QString headingIn(const QQuickItem* parent)
{
    for (const QQuickItem* child : parent->childItems()) {
        if (!child->isVisible())
            continue;
        const auto* attached = QQuickAccessibleAttached::attachedProperties(child);
        QString heading = attached && attached->role() == QAccessible::Heading
            ? attached->name().trimmed()
            : headingIn(child);
        if (!heading.isEmpty())
            return heading;
    }
    return {};
}

// Tells screen readers which text was removed from a field. Waits until the field has reformatted
// its text, such as a phone number, before comparing it with the old text.
class RemovedText : public QObject {
public:
    RemovedText(QQuickItem* field, const QAccessibleTextInterface* reader)
        : m_field(field)
        , m_reader(reader)
        , m_text(shownText())
    {
    }

    void scheduleComparison()
    {
        if (!std::exchange(m_isScheduled, true))
            QMetaObject::invokeMethod(this, [this] { reportRemoved(); }, Qt::QueuedConnection);
    }

private:
    QString shownText() const { return m_reader->text(0, m_reader->characterCount()); }

    void reportRemoved()
    {
        m_isScheduled = false;
        const QString now = shownText();
        const QString before = std::exchange(m_text, now);
        const auto start = std::ranges::mismatch(before, now).in1 - before.begin();
        const auto maxEnd = std::min(before.size(), now.size()) - start;
        qsizetype end = 0;
        while (end < maxEnd && before[before.size() - 1 - end] == now[now.size() - 1 - end])
            ++end;
        const QString removed = before.sliced(start, before.size() - start - end);
        if (removed.isEmpty() || m_field->property("readOnly").toBool())
            return;
        QAccessibleTextRemoveEvent event(m_field, int(start), removed);
        QAccessible::updateAccessibility(&event);
    }

    QQuickItem* m_field;
    const QAccessibleTextInterface* m_reader;
    QString m_text;
    bool m_isScheduled = false;
};

class AccessibleItem final : public QAccessibleQuickItem {
public:
    explicit AccessibleItem(QQuickItem* item)
        : QAccessibleQuickItem(item)
    {
        if (auto* line = qobject_cast<QQuickTextInput*>(item))
            watch(line, &QQuickTextInput::textChanged);
        else if (auto* text = qobject_cast<QQuickTextEdit*>(item); text && !text->isReadOnly())
            watch(text, &QQuickTextEdit::textChanged);
    }

    QAccessible::Role role() const override
    {
        const auto* attached = QQuickAccessibleAttached::attachedProperties(item());
        return attached && attached->role() != QAccessible::NoRole ? attached->role()
                                                                   : QAccessibleQuickItem::role();
    }

    // Adds the item in the view's property `labelledBy`, which screen readers read before the view.
    QList<std::pair<QAccessibleInterface*, QAccessible::Relation>> relations(
        QAccessible::Relation match) const override
    {
        auto found = QAccessibleQuickItem::relations(match);
        auto* label = item()->property("labelledBy").value<QQuickItem*>();
        if (label && match.testFlag(QAccessible::Label))
            found.append({QAccessible::queryAccessibleInterface(label), QAccessible::Label});
        return found;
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
        // Not `Accessible.passwordEdit`, because Qt would then hide the name, too.
        state.passwordEdit = item()->property("echoMode").toInt() != QQuickTextInput::Normal;
        return state;
    }

    QString text(QAccessible::Text kind) const override
    {
        const QString text = QAccessibleQuickItem::text(kind);
        if (kind == QAccessible::Name && text.isEmpty() && role() == QAccessible::LayeredPane)
            return headingIn(item());
        const bool isSecret = kind == QAccessible::Value && state().passwordEdit;
        return isSecret ? QString(text.size(), u'*') : text;
    }

    QString text(int start, int end) const override
    {
        return state().passwordEdit ? text(QAccessible::Value).mid(start, end - start)
                                    : QAccessibleQuickItem::text(start, end);
    }

    // In single-line fields, Qt's own function never returns for some offsets, such as the end.
    QString textAtOffset(
        int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const override
    {
        const bool isWord = unit == QAccessible::WordBoundary;
        if (textDocument() || (!isWord && unit != QAccessible::SentenceBoundary))
            return QAccessibleQuickItem::textAtOffset(offset, unit, start, end);
        const QString all = text(0, characterCount());
        const auto type = isWord ? QTextBoundaryFinder::Word : QTextBoundaryFinder::Sentence;
        std::tie(*start, *end) = unitAround(offset, all, QTextBoundaryFinder(type, all));
        return all.sliced(*start, *end - *start);
    }

    // Returns no attributes, but sets the range to the whole text. Screen readers don't read a text
    // without a range.
    QString attributes(int /*offset*/, int* start, int* end) const override
    {
        *start = 0;
        *end = characterCount();
        return {};
    }

private:
    template <typename Field>
    void watch(Field* field, void (Field::*changed)())
    {
        m_removed = std::make_unique<RemovedText>(field, this);
        QObject::connect(field, changed, m_removed.get(), &RemovedText::scheduleComparison);
    }

    QList<QQuickItem*> children() const
    {
        QList<QQuickItem*> found;
        addAccessibleChildren(item(), found);
        return found;
    }

    std::unique_ptr<RemovedText> m_removed;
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
