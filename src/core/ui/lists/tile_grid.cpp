/*
 * Lays out the visible children in rows of tiles of equal width. Changes of the properties, of the
 * children and of the grid's own width only request a polish, so several changes lead to one
 * layout. updatePolish() then does all the work: it takes the children from tiles(), reads their
 * implicit sizes, sets their geometry and reports the grid's implicit size.
 */
#include "core/ui/lists/tile_grid.h"

#include <algorithm>

TileGrid::TileGrid(QQuickItem* parent)
    : QQuickItem(parent)
{
    connect(this, &TileGrid::changed, this, &QQuickItem::polish);
}

void TileGrid::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemChildAddedChange) {
        // The width of a tile isn't watched, because updatePolish() sets it itself.
        for (const auto signal : {&QQuickItem::heightChanged, &QQuickItem::visibleChanged,
                 &QQuickItem::implicitWidthChanged, &QQuickItem::implicitHeightChanged})
            connect(data.item, signal, this, &QQuickItem::polish);
    }
    if (change == ItemChildRemovedChange)
        data.item->disconnect(this);
    if (change == ItemChildAddedChange || change == ItemChildRemovedChange
        || change == ItemVisibleHasChanged)
        polish();
    QQuickItem::itemChange(change, data);
}

void TileGrid::geometryChange(const QRectF& next, const QRectF& previous)
{
    QQuickItem::geometryChange(next, previous);
    // Only the width affects the layout. The height of the grid is a result of it.
    if (next.width() != previous.width())
        polish();
}

QList<QQuickItem*> TileGrid::tiles() const
{
    QList<QQuickItem*> tiles = childItems();
    // Items without a height are helpers, such as a Repeater.
    tiles.removeIf(
        [](const QQuickItem* item) { return !item->isVisible() || item->height() <= 0; });
    return tiles;
}

void TileGrid::updatePolish()
{
    if (!isVisible())
        return; // keeps its layout while another page covers it
    const QList<QQuickItem*> all = tiles();
    qreal widest = m_minTileWidth;
    for (const QQuickItem* tile : all)
        widest = std::max(widest, tile->implicitWidth());
    // Uses the wanted number of columns even if the tiles are put in one column below, so this
    // value doesn't depend on the current width.
    setImplicitWidth(widest * m_columns + m_spacing * (m_columns - 1));

    int columns = std::max(m_columns, 1);
    // With a width of 320, a spacing of 10 and 3 columns, a tile gets (320 - 20) / 3 = 100. If the
    // minimum is 120, each tile gets a row of 320 instead.
    qreal tileWidth = (width() - m_spacing * (columns - 1)) / columns;
    if (tileWidth < m_minTileWidth) {
        columns = 1;
        tileWidth = width();
    }

    qreal y = 0;
    for (qsizetype first = 0; first < all.size(); first += columns) {
        const QList<QQuickItem*> row = all.mid(first, columns);
        // The width of the missing tiles with their spacing. With 2 of 3 tiles of 100 and a
        // spacing of 10 it is 110, so a centered row begins at 55. A full row has 0.
        const qreal free = (tileWidth + m_spacing) * qreal(columns - row.size());
        qreal x = 0;
        if (m_alignment & Qt::AlignRight)
            x = free;
        else if (m_alignment & Qt::AlignHCenter)
            x = free / 2;

        qreal height = 0;
        for (QQuickItem* tile : row) {
            // The width comes first, because the height of a tile can depend on it, for example if
            // its text wraps.
            tile->setWidth(tileWidth);
            tile->setPosition({x, y});
            // In even rows, height() is what an earlier layout set. Measuring it would keep a row
            // from ever getting lower.
            height = std::max(height, m_isEven ? tile->implicitHeight() : tile->height());
            x += tileWidth + m_spacing;
        }
        if (m_isEven)
            std::ranges::for_each(row, [height](QQuickItem* tile) { tile->setHeight(height); });
        y += height + m_runSpacing;
    }
    // Takes off the spacing after the last row. Without tiles, y is 0 and the result must not
    // become negative.
    setImplicitHeight(std::max(0.0, y - m_runSpacing));
}
