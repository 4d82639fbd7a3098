#pragma once

#include "core/ui/lists/row_moves.h"

#include <QAbstractListModel>
#include <QHash>

#include <algorithm>
#include <functional>
#include <vector>

// A list model that compares new contents with the current rows by key and reports as few inserts,
// moves, removals and changes as possible. Delegates read the row from the role "item".
//
//     class ContactsModel : public KeyedListModel<ContactRow, &ContactRow::id> { ... };
template <class Item, auto keyOf>
class KeyedListModel : public QAbstractListModel {
public:
    enum Role { ItemRole = Qt::UserRole };

    using QAbstractListModel::QAbstractListModel;

    const std::vector<Item>& items() const { return m_items; }

    int rowCount(const QModelIndex& parent = {}) const override
    {
        return parent.isValid() ? 0 : int(m_items.size());
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        if (role != ItemRole || !checkIndex(index, CheckIndexOption::IndexIsValid))
            return {};
        return QVariant::fromValue(m_items[size_t(index.row())]);
    }

    QHash<int, QByteArray> roleNames() const override { return {{ItemRole, "item"}}; }

    // If several rows have the same key, only the first one is used.
    void setItems(std::vector<Item> next)
    {
        if (movesOneRowUp(next))
            return update(std::move(next));

        QHash<Key, int> targets;
        std::erase_if(next, [&](const Item& item) {
            const Key key = std::invoke(keyOf, item);
            if (targets.contains(key))
                return true;
            targets.insert(key, int(targets.size()));
            return false;
        });

        if (m_items.empty())
            return begin(std::move(next));
        removeAllBut(targets);
        arrange(targets, next);
        update(std::move(next));
    }

    // Replaces one row by an item with the same key.
    void setItem(int row, Item item)
    {
        if (*at(row) == item)
            return;
        *at(row) = std::move(item);
        Q_EMIT dataChanged(index(row), index(row));
    }

private:
    using Key = std::decay_t<std::invoke_result_t<decltype(keyOf), const Item&>>;
    using Targets = QHash<Key, int>;

    auto at(int row) { return m_items.begin() + row; }

    void begin(std::vector<Item> items)
    {
        if (items.empty())
            return;
        beginInsertRows({}, 0, int(items.size()) - 1);
        m_items = std::move(items);
        endInsertRows();
    }

    static bool isSame(const Item& one, const Item& other)
    {
        return std::invoke(keyOf, one) == std::invoke(keyOf, other);
    }

    // A fast path for the most common changes: the order stays the same, or one row moves up.
    // Returns false, without a change, in all other cases.
    bool movesOneRowUp(const std::vector<Item>& next)
    {
        if (next.size() != m_items.size())
            return false;
        const auto [first, place] = std::ranges::mismatch(m_items, next, isSame);
        if (first == m_items.end())
            return true;
        const auto moved = std::find_if(
            first, m_items.end(), [&](const Item& item) { return isSame(item, *place); });
        if (moved == m_items.end() || !std::equal(first, moved, place + 1, isSame)
            || !std::equal(moved + 1, m_items.end(), place + (moved - first) + 1, isSame))
            return false;
        const int to = int(first - m_items.begin());
        const int from = int(moved - m_items.begin());
        beginMoveRows({}, from, from, {}, to);
        moveElement(m_items, from, to);
        endMoveRows();
        return true;
    }

    void removeAllBut(const Targets& targets)
    {
        const auto isGone
            = [&](int row) { return !targets.contains(std::invoke(keyOf, *at(row))); };
        for (int last = int(m_items.size()) - 1; last >= 0; --last) {
            if (!isGone(last))
                continue;
            int first = last;
            while (first > 0 && isGone(first - 1))
                --first;
            beginRemoveRows({}, first, last);
            m_items.erase(at(first), at(last + 1));
            endRemoveRows();
            last = first;
        }
    }

    // Moves the current rows into their new order and inserts the new rows.
    void arrange(const Targets& targets, const std::vector<Item>& next)
    {
        std::vector<int> order; // the new index of each current row
        order.reserve(next.size());
        for (const Item& item : m_items)
            order.push_back(targets.value(std::invoke(keyOf, item)));

        for (const RowStep& step : stepsToSort(order, int(next.size()))) {
            if (step.isInsert()) {
                beginInsertRows({}, step.to, step.to + step.count - 1);
                const auto first = next.begin() + step.target;
                m_items.insert(at(step.to), first, first + step.count);
                endInsertRows();
            } else {
                beginMoveRows({}, step.from, step.from, {}, step.to);
                moveElement(m_items, step.from, step.to);
                endMoveRows();
            }
        }
    }

    void update(std::vector<Item> next)
    {
        const int count = int(next.size());
        for (int first = 0; first < count; ++first) {
            int end = first;
            for (; end < count && !(*at(end) == next[size_t(end)]); ++end)
                *at(end) = std::move(next[size_t(end)]);
            if (end > first)
                Q_EMIT dataChanged(index(first), index(end - 1));
            first = end;
        }
    }

    std::vector<Item> m_items;
};
