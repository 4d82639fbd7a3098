/*
 * Draws the newest picture of one track of the active call as a texture that fills the item. A
 * change of track, visibility or call leads to follow(), which replaces the subscription, and
 * arriving pictures are stored until updatePaintNode() uploads them.
 */
#include "feature/calls/presentation/call_picture.h"

#include "core/di/service_container.h"
#include "feature/calls/domain/meeting_service.h"

#include <QQuickWindow>
#include <QSGSimpleTextureNode>

CallPictureView::CallPictureView(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    connect(this, &CallPictureView::trackChanged, this, [this] {
        m_picture = {};
        update();
        follow();
    });
    connect(this, &QQuickItem::visibleChanged, this, &CallPictureView::follow);
    m_meeting = services().resolve<MeetingService>()->activeMeeting.subscribe(
        [this](const std::optional<ActiveMeeting>& active) {
            m_room = active ? active->room : nullptr;
            follow();
        });
}

void CallPictureView::follow()
{
    m_pictures = {};
    if (!m_room || m_track.isEmpty() || !isVisible())
        return;
    m_pictures = m_room->followPictures(m_track, {640, 360}, [this](const CallPicture& picture) {
        m_picture = picture.picture;
        update();
    });
}

QSGNode* CallPictureView::updatePaintNode(QSGNode* old, UpdatePaintNodeData* /*data*/)
{
    if (m_picture.isNull() || size().isEmpty()) {
        delete old;
        return nullptr;
    }
    auto* node = static_cast<QSGSimpleTextureNode*>(old);
    if (!node) {
        node = new QSGSimpleTextureNode;
        // The node deletes the former texture when the next picture replaces it.
        node->setOwnsTexture(true);
        node->setFiltering(QSGTexture::Linear);
    }
    node->setTexture(window()->createTextureFromImage(m_picture, QQuickWindow::TextureIsOpaque));
    node->setRect(boundingRect());
    // The largest centred part with the item's proportions is cut out. A 100x100 item and a
    // 640x360 picture give a part of 360x360 at (140, 0).
    const QSizeF part = size().scaled(m_picture.size(), Qt::KeepAspectRatio);
    node->setSourceRect(
        {QPointF(m_picture.width() - part.width(), m_picture.height() - part.height()) / 2, part});
    return node;
}
