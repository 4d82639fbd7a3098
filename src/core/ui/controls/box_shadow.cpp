#include "core/ui/controls/box_shadow.h"

#include "core/ui/controls/blurred_shape.h"

#include <QQuickWindow>
#include <QSGNinePatchNode>

BoxShadow::BoxShadow(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    connect(this, &BoxShadow::changed, this, &QQuickItem::update);
}

void BoxShadow::geometryChange(const QRectF& next, const QRectF& previous)
{
    QQuickItem::geometryChange(next, previous);
    update();
}

QSGNode* BoxShadow::updatePaintNode(QSGNode* previous, UpdatePaintNodeData*)
{
    const qreal spread = m_shadow.spread * m_strength;
    const qreal blur = m_shadow.blur * m_strength;
    const QRectF shape = boundingRect()
                             .adjusted(-spread, -spread, spread, spread)
                             .translated(0, m_shadow.offsetY * m_strength);
    if (m_strength <= 0 || shape.isEmpty()) {
        delete previous;
        return nullptr;
    }

    // Only the corners are drawn; the parts between them are stretched.
    const qreal reach = blurRadius(blur);
    const qreal corner = m_radius + reach;
    const QSizeF drawn = shape.size().boundedTo({2 * corner + 2, 2 * corner + 2});
    const qreal ratio = window()->effectiveDevicePixelRatio();
    QColor color = m_shadow.color;
    color.setAlphaF(float(color.alphaF() * m_strength));
    const QImage image = blurredShape(drawn, m_radius, blur, color, ratio);

    auto* node = static_cast<QSGNinePatchNode*>(previous);
    if (!node)
        node = window()->createNinePatchNode();
    node->setTexture(window()->createTextureFromImage(image));
    node->setDevicePixelRatio(ratio);
    node->setBounds(shape.adjusted(-reach, -reach, reach, reach));
    const qreal width = drawn.width() / 2 + reach - 1;
    const qreal height = drawn.height() / 2 + reach - 1;
    node->setPadding(width, height, width, height);
    node->update();
    return node;
}
