#pragma once

#include <QAbstractListModel>
#include <QHash>
#include <QRectF>

#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

// A model of many tiles for a scrollable view. It has rows only for the visible tiles. When a tile
// leaves the view, its row is reused for a tile that appears, so that the view keeps its delegates.
// Delegates read the tile from the role "item" and are hidden while "isUsed" is false.
//
//     class MapTiles : public VisibleTiles<MapTile, &MapTile::id> { ... };
//
// A tile contains its geometry as `QRectF place`.
template <class Tile, auto keyOf>
class VisibleTiles : public QAbstractListModel {
public:
    using Key = std::decay_t<std::invoke_result_t<decltype(keyOf), const Tile&>>;
    enum Role { ItemRole = Qt::UserRole, IsUsedRole };

    using QAbstractListModel::QAbstractListModel;

    const std::vector<Tile>& tiles() const { return m_tiles; }

    // The visible tiles.
    std::vector<const Tile*> shown() const
    {
        std::vector<const Tile*> shown;
        shown.reserve(m_rows.size());
        for (const Row& row : m_rows) {
            if (row.isUsed)
                shown.push_back(&row.tile);
        }
        return shown;
    }

    int rowCount(const QModelIndex& parent = {}) const override
    {
        return parent.isValid() ? 0 : int(m_rows.size());
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        if (!checkIndex(index, CheckIndexOption::IndexIsValid))
            return {};
        const Row& row = m_rows[size_t(index.row())];
        return role == ItemRole ? QVariant::fromValue(row.tile) : QVariant(row.isUsed);
    }

    QHash<int, QByteArray> roleNames() const override
    {
        return {{ItemRole, "item"}, {IsUsedRole, "isUsed"}};
    }

    void setTiles(std::vector<Tile> tiles)
    {
        m_tiles = std::move(tiles);
        arrange();
    }

    void setVisibleArea(const QRectF& area)
    {
        m_visibleArea = area;
        arrange();
    }

    // Calls `edit` for each tile and updates the rows.
    template <std::invocable<Tile&> Edit>
    void edit(Edit edit)
    {
        std::ranges::for_each(m_tiles, edit);
        arrange();
    }

private:
    struct Row {
        Tile tile;
        bool isUsed = true;
    };

    void arrange()
    {
        QHash<Key, const Tile*> entering;
        for (const Tile& tile : m_tiles) {
            if (tile.place.intersects(m_visibleArea))
                entering.insert(std::invoke(keyOf, tile), &tile);
        }
        std::vector<int> free;
        for (int row = 0; row < int(m_rows.size()); ++row) {
            const Row& shown = m_rows[size_t(row)];
            const Tile* remaining
                = shown.isUsed ? entering.take(std::invoke(keyOf, shown.tile)) : nullptr;
            if (remaining) {
                set(row, {*remaining});
                continue;
            }
            // Reported even if another tile reuses the row at once, so that the delegate loses the
            // focus.
            set(row, {shown.tile, false});
            free.push_back(row);
        }
        std::vector<Row> added;
        for (const Tile* tile : std::as_const(entering)) {
            if (free.empty()) {
                added.push_back({*tile});
                continue;
            }
            set(free.back(), {*tile});
            free.pop_back();
        }
        if (added.empty())
            return;
        beginInsertRows({}, int(m_rows.size()), int(m_rows.size() + added.size()) - 1);
        std::ranges::move(added, std::back_inserter(m_rows));
        endInsertRows();
    }

    void set(int row, Row next)
    {
        Row& shown = m_rows[size_t(row)];
        if (shown.isUsed == next.isUsed && shown.tile == next.tile)
            return;
        shown = std::move(next);
        Q_EMIT dataChanged(index(row), index(row));
    }

    std::vector<Tile> m_tiles;
    std::vector<Row> m_rows;
    QRectF m_visibleArea;
};
