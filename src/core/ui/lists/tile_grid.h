#pragma once

#include <QQuickItem>

// Arranges tiles of the same width in rows. If they would be narrower than `minTileWidth`, each
// tile gets its own row.
class TileGrid : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int columns MEMBER m_columns NOTIFY changed)
    Q_PROPERTY(qreal minTileWidth MEMBER m_minTileWidth NOTIFY changed)
    Q_PROPERTY(qreal spacing MEMBER m_spacing NOTIFY changed)
    Q_PROPERTY(qreal runSpacing MEMBER m_runSpacing NOTIFY changed)
    // Whether all tiles of a row get the height of the highest one.
    Q_PROPERTY(bool isEven MEMBER m_isEven NOTIFY changed)
    // The alignment of rows that aren't full.
    Q_PROPERTY(Qt::Alignment alignment MEMBER m_alignment NOTIFY changed)

public:
    explicit TileGrid(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void changed();

protected:
    void updatePolish() override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void geometryChange(const QRectF& next, const QRectF& previous) override;

private:
    QList<QQuickItem*> tiles() const;

    int m_columns = 1;
    qreal m_minTileWidth = 0;
    qreal m_spacing = 0;
    qreal m_runSpacing = 0;
    bool m_isEven = false;
    Qt::Alignment m_alignment = Qt::AlignLeft;
};
