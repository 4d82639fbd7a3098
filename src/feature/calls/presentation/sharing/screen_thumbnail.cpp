#include "feature/calls/presentation/sharing/screen_thumbnail.h"

#include <QPainter>
#include <QPainterPath>

ScreenThumbnail::ScreenThumbnail(QQuickItem* parent)
    : QQuickPaintedItem(parent)
{
    setAntialiasing(true);
    connect(this, &ScreenThumbnail::pictureChanged, this, [this] { update(); });
}

void ScreenThumbnail::paint(QPainter* painter)
{
    static constexpr int radius = 8;
    const QRectF area = boundingRect();
    QPainterPath shape;
    shape.addRoundedRect(area, radius, radius);
    painter->setClipPath(shape);
    painter->setRenderHint(QPainter::SmoothPixmapTransform);
    QRectF shown(area.topLeft(),
        QSizeF(m_picture.size()).scaled(area.size(), Qt::KeepAspectRatioByExpanding));
    shown.moveCenter(area.center());
    painter->drawImage(shown, m_picture);
}
