#include "core/ui/pictures/picture_item.h"

#include <QQuickWindow>
#include <QSGImageNode>

PictureItem::PictureItem(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
}

void PictureItem::setImage(const QImage& image)
{
    m_image = image;
    m_isImageNew = true;
    update();
    Q_EMIT imageChanged();
}

QSGNode* PictureItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData* /*data*/)
{
    if (m_image.isNull()) {
        delete old;
        return nullptr;
    }
    auto* node = static_cast<QSGImageNode*>(old);
    if (!node) {
        node = window()->createImageNode();
        node->setOwnsTexture(true);
        node->setFiltering(QSGTexture::Linear);
        m_isImageNew = true;
    }
    if (std::exchange(m_isImageNew, false))
        node->setTexture(window()->createTextureFromImage(m_image));
    node->setRect(target());
    return node;
}
