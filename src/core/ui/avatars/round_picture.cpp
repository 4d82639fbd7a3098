#include "core/ui/avatars/round_picture.h"

#include "core/di/service_container.h"
#include "core/ui/avatars/avatar_pictures.h"

#include <QQuickWindow>
#include <QSGImageNode>

RoundPicture::RoundPicture(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    connect(this, &RoundPicture::sourceChanged, this, [this] {
        show({}, Loading);
        polish();
    });
}

void RoundPicture::updatePolish()
{
    const int pixels = qRound(width() * window()->effectiveDevicePixelRatio());
    if (pixels <= 0 || m_address.isEmpty())
        return;
    const int request = ++m_request;
    deliver(services().resolve<AvatarPictures>()->picture({m_address, m_version}, pixels), this,
        [this, request](const QImage& picture) {
            if (request == m_request)
                show(picture, picture.isNull() ? Failed : Ready);
        });
}

void RoundPicture::show(const QImage& picture, Status status)
{
    m_picture = picture;
    update();
    if (status == m_status)
        return;
    m_status = status;
    Q_EMIT statusChanged();
}

void RoundPicture::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemDevicePixelRatioHasChanged || (change == ItemSceneChange && data.window))
        polish();
    QQuickItem::itemChange(change, data);
}

void RoundPicture::geometryChange(const QRectF& next, const QRectF& previous)
{
    if (next.size() != previous.size())
        polish();
    QQuickItem::geometryChange(next, previous);
}

QSGNode* RoundPicture::updatePaintNode(QSGNode* old, UpdatePaintNodeData* /*data*/)
{
    if (m_picture.isNull()) {
        delete old;
        return nullptr;
    }
    auto* node = old ? static_cast<QSGImageNode*>(old) : window()->createImageNode();
    node->setOwnsTexture(true);
    node->setTexture(window()->createTextureFromImage(m_picture));
    node->setFiltering(QSGTexture::Linear);
    node->setRect(boundingRect());
    return node;
}
