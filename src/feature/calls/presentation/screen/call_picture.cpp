/*
 * Requests the pictures of a track in a size that suits the item, and draws the newest one cropped
 * or whole, mirrored and rotated. Changes of track, call, window, visibility and geometry all end
 * in follow(), which renews the subscription only if the wanted size differs from the followed
 * one. Arriving pictures pass through show(), which marks the texture as outdated for the next
 * updatePaintNode().
 */
#include "feature/calls/presentation/screen/call_picture.h"

#include "core/di/service_container.h"
#include "feature/calls/domain/meeting_service.h"

#include <QQuickWindow>
#include <QSGSimpleTextureNode>

#include <cmath>

CallPictureView::CallPictureView(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    connect(this, &CallPictureView::looksChanged, this, &QQuickItem::update);
    connect(this, &CallPictureView::trackChanged, this, [this] {
        stop();
        show({});
        follow();
    });
    m_meeting = services().resolve<MeetingService>()->activeMeeting.subscribe(
        [this](const std::optional<ActiveMeeting>& active) {
            stop();
            m_room = active ? active->room : nullptr;
            follow();
        });
}

void CallPictureView::itemChange(ItemChange change, const ItemChangeData& data)
{
    // Minimizing a window doesn't change the visibility of its items, so the window is watched
    // too. The unique connection prevents a second one when the item returns to the same window.
    if (change == ItemSceneChange && data.window) {
        connect(data.window, &QWindow::visibilityChanged, this, &CallPictureView::follow,
            Qt::UniqueConnection);
    }
    if (change == ItemSceneChange || change == ItemVisibleHasChanged)
        follow();
    QQuickItem::itemChange(change, data);
}

void CallPictureView::geometryChange(const QRectF& next, const QRectF& previous)
{
    QQuickItem::geometryChange(next, previous);
    update();
    follow();
}

// Returns the size in physical pixels, rounded up in large steps, so that resizing the window
// causes few requests.
QSize CallPictureView::wantedSize() const
{
    // An invalid size means that nothing can be seen, and makes follow() end the subscription.
    const auto* shown = window();
    if (m_track.isEmpty() || !isVisible() || !shown || !shown->isVisible()
        || shown->visibility() == QWindow::Minimized || size().isEmpty())
        return {};
    const qreal ratio = shown->effectiveDevicePixelRatio();
    // A 500x300 item at a ratio of 1.5 needs 750x450 pixels and requests 960x540. It can grow to
    // 640x360 before the request changes.
    return {
        int(std::ceil(width() * ratio / 320)) * 320, int(std::ceil(height() * ratio / 180)) * 180};
}

void CallPictureView::stop()
{
    m_pictures = {};
    // Without this, follow() would find the same size after a change of track or room and wouldn't
    // subscribe again.
    m_followedSize = {};
}

void CallPictureView::follow()
{
    const QSize wanted = m_room ? wantedSize() : QSize();
    if (wanted == m_followedSize)
        return;
    m_followedSize = wanted;
    // The assignment ends the former subscription after the new one has begun, so that the server
    // doesn't stop sending.
    m_pictures = wanted.isValid() ? m_room->followPictures(m_track, wanted,
                                        [this](const CallPicture& picture) { show(picture); })
                                  : Subscription();
}

void CallPictureView::show(const CallPicture& picture)
{
    const bool hadPicture = hasPicture();
    m_picture = picture;
    // The texture is created in updatePaintNode(), where the scene graph may be used, so only a
    // flag is set here.
    m_isNew = true;
    update();
    if (hasPicture() != hadPicture)
        Q_EMIT hasPictureChanged();
}

QSGNode* CallPictureView::updatePaintNode(QSGNode* old, UpdatePaintNodeData* /*data*/)
{
    if (!hasPicture() || size().isEmpty()) {
        delete old;
        return nullptr;
    }
    auto* turned = static_cast<QSGTransformNode*>(old);
    if (!turned) {
        turned = new QSGTransformNode;
        auto* picture = new QSGSimpleTextureNode;
        // Deleting the transform node, as above, thus also frees this node and its texture.
        picture->setFlag(QSGNode::OwnedByParent);
        picture->setOwnsTexture(true);
        picture->setFiltering(QSGTexture::Linear);
        turned->appendChildNode(picture);
        // A new node has no texture, even if the picture was uploaded for an earlier node.
        m_isNew = true;
    }
    auto* node = static_cast<QSGSimpleTextureNode*>(turned->firstChild());
    // Repaints after resizing or mirroring reuse the texture.
    if (std::exchange(m_isNew, false)) {
        node->setTexture(
            window()->createTextureFromImage(m_picture.picture, QQuickWindow::TextureIsOpaque));
    }

    // The node is rotated afterwards, so a picture on its side must fit into the item with width
    // and height swapped.
    const bool isOnSide = m_picture.rotation % 180 != 0;
    const QSizeF whole = m_picture.picture.size();
    const QSizeF space = isOnSide ? size().transposed() : size();
    // For an upright 640x360 picture in a 300x300 item, cropping takes the middle 360x360 and
    // fills the item. Showing the whole picture scales it to 300x168.75.
    const QSizeF part = m_showsWhole ? whole : space.scaled(whole, Qt::KeepAspectRatio);
    const QSizeF shown = m_showsWhole ? whole.scaled(space, Qt::KeepAspectRatio) : space;
    const auto centred = [](QSizeF area, QPointF middle) {
        return QRectF(middle - QPointF(area.width(), area.height()) / 2, area);
    };
    node->setSourceRect(centred(part, QPointF(whole.width(), whole.height()) / 2));
    // Centred on the origin, so that the matrix rotates and mirrors the picture around its middle.
    node->setRect(centred(shown, {}));

    // The steps act on the picture in reverse order: it is rotated, then mirrored, then moved to
    // the middle of the item. Mirroring therefore swaps left and right as the user sees them, even
    // for a picture on its side.
    QMatrix4x4 matrix;
    matrix.translate(float(width() / 2), float(height() / 2));
    if (m_isMirrored)
        matrix.scale(-1, 1);
    matrix.rotate(float(m_picture.rotation), 0, 0, 1);
    turned->setMatrix(matrix);
    return turned;
}
