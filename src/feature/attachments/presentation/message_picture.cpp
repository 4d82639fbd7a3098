/*
 * Draws the picture of a message and plays it if it moves. A change of address, size or pixel
 * ratio leads to updatePolish(), which gets the picture from MessagePictures at once or by a later
 * delivery. take() and show() store it for updatePaintNode(). For a moving picture, move() and
 * showNextImage() then take turns through the clock. m_request marks the current request:
 * deliveries hold it weakly and are ignored once it has been replaced.
 */
#include "feature/attachments/presentation/message_picture.h"

#include "core/async/clock.h"
#include "core/di/service_container.h"

#include <QElapsedTimer>
#include <QQuickWindow>
#include <QSGImageNode>

using namespace std::chrono_literals;

// How often a picture that is out of view looks whether it is back.
static constexpr auto rest = 250ms;

MessagePicture::MessagePicture(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    connect(this, &MessagePicture::sourceChanged, this, &QQuickItem::polish);
}

QRectF MessagePicture::paintedRect() const
{
    if (m_isCropped || m_image.isNull())
        return boundingRect();
    // A square picture of 400 x 400 in an item of 200 x 100 becomes 100 x 100 and starts at x =
    // 50.
    const QSizeF size = QSizeF(m_image.size()).scaled(this->size(), Qt::KeepAspectRatio);
    QRectF painted(QPointF(), size);
    painted.moveCenter(boundingRect().center());
    return painted;
}

void MessagePicture::reload()
{
    // Without this, updatePolish() would find the same address and form and return early.
    m_shownAddress.clear();
    polish();
}

void MessagePicture::updatePolish()
{
    // The pixel ratio comes from the window. itemChange() polishes again when the item enters one.
    if (!window())
        return;
    const qreal ratio = window()->effectiveDevicePixelRatio();
    // The form is in device pixels: at a ratio of 2, an item of 100 x 50 asks for 200 x 100, and a
    // corner radius of 8 becomes 16.
    const PictureForm form{
        .size = (size() * ratio).toSize(),
        .cornerRadius = m_cornerRadius * ratio,
        .isCropped = m_isCropped,
        .isRoundBelow = m_isRoundBelow,
    };
    if (m_address == m_shownAddress && form == m_form)
        return;
    const bool isOtherPicture = std::exchange(m_shownAddress, m_address) != m_address;
    m_form = form;
    // Everything that belongs to the previous picture goes first, so that neither its delivery nor
    // its timer can replace the new one.
    m_request.reset();
    m_movement.reset();
    m_nextImage = {};
    const auto pictures = services().resolve<MessagePictures>();
    const ShownPicture known = pictures->known(m_address, form);
    if (!known.image.isNull())
        return take(known);
    // If just the form has changed, the old image stays visible until the new one arrives.
    if (isOtherPicture)
        show({}, Loading);
    if (m_address.isEmpty() || form.size.isEmpty())
        return;
    m_request = std::make_shared<int>();
    deliver(pictures->picture(m_address, form, m_request), this,
        [this, request = std::weak_ptr(m_request)](const ShownPicture& picture) {
            if (!request.expired())
                take(picture);
        });
}

void MessagePicture::take(const ShownPicture& picture)
{
    show(picture.image, picture.image.isNull() ? Failed : Ready);
    if (!picture.moves)
        return;
    // A picture that was already known has no request yet, and the deliveries of the movement need
    // a living one.
    m_request = std::make_shared<int>();
    move();
}

void MessagePicture::show(const QImage& image, Status status)
{
    const bool isOtherSize = image.size() != m_image.size();
    m_image = image;
    // Tells updatePaintNode() to create a new texture. Other repaints, such as after a resize,
    // keep the texture.
    m_isImageNew = true;
    update();
    if (isOtherSize)
        Q_EMIT paintedRectChanged();
    if (status == m_status)
        return;
    m_status = status;
    Q_EMIT statusChanged();
}

// Out of view it lets go of all that moving takes.
void MessagePicture::move()
{
    const auto clock = services().resolve<Clock>();
    if (!isInView()) {
        m_movement.reset();
        m_nextImage = clock->after(rest, [this] { move(); });
        return;
    }
    // A movement dropped while out of view is requested anew below.
    if (m_movement)
        return showNextImage();
    deliver(services().resolve<MessagePictures>()->movingPicture(m_shownAddress, m_form), this,
        [this, clock, request = std::weak_ptr(m_request)](
            const std::shared_ptr<MovingPicture>& movement) {
            if (request.expired())
                return;
            // Without a movement, the next attempt follows after 4 * 250 ms, which is one second.
            m_movement = movement;
            if (movement)
                showNextImage();
            else
                m_nextImage = clock->after(4 * rest, [this] { move(); });
        });
}

void MessagePicture::showNextImage()
{
    // Starts before the image is requested. If an image is meant for 100 ms and took 30 ms to
    // arrive, the pause is 70 ms; if it took 120 ms, the pause is the minimum of 1 ms.
    QElapsedTimer timer;
    timer.start();
    deliver(m_movement->next(), this,
        [this, timer, request = std::weak_ptr(m_request)](
            const std::optional<MovingPicture::Image>& next) {
            if (request.expired() || !next)
                return;
            // What decoding took counts as a part of the time that the one before was shown.
            const auto pause = std::chrono::milliseconds(
                std::max<qint64>(next->milliseconds - timer.elapsed(), 1));
            show(next->image, Ready);
            m_nextImage = services().resolve<Clock>()->after(pause, [this] { move(); });
        });
}

bool MessagePicture::isInView() const
{
    if (!isVisible() || !window() || !window()->isExposed())
        return false;
    // Starts with the part inside the window, then cuts it down by each ancestor that clips, such
    // as a scrolled list.
    QRectF seen = mapRectToScene(boundingRect()) & QRectF(QPointF(), window()->size());
    for (const QQuickItem* item = parentItem(); item && !seen.isEmpty();
        item = item->parentItem()) {
        if (item->clip())
            seen &= item->mapRectToScene(item->boundingRect());
    }
    return !seen.isEmpty();
}

void MessagePicture::itemChange(ItemChange change, const ItemChangeData& data)
{
    // The scene change also comes when the item leaves its window; then the window is null and
    // there is nothing to prepare.
    if (change == ItemDevicePixelRatioHasChanged || (change == ItemSceneChange && data.window))
        polish();
    QQuickItem::itemChange(change, data);
}

void MessagePicture::geometryChange(const QRectF& next, const QRectF& previous)
{
    if (next.size() != previous.size()) {
        polish();
        Q_EMIT paintedRectChanged();
    }
    QQuickItem::geometryChange(next, previous);
}

QSGNode* MessagePicture::updatePaintNode(QSGNode* old, UpdatePaintNodeData* /*data*/)
{
    if (m_image.isNull()) {
        delete old;
        return nullptr;
    }
    auto* node = static_cast<QSGImageNode*>(old);
    if (!node) {
        node = window()->createImageNode();
        // The node deletes its texture when it gets another one or is deleted itself.
        node->setOwnsTexture(true);
        node->setFiltering(QSGTexture::Linear);
        // A new node has no texture, even if the image was already drawn by an earlier node.
        m_isImageNew = true;
    }
    if (std::exchange(m_isImageNew, false))
        node->setTexture(window()->createTextureFromImage(m_image));
    node->setRect(paintedRect());
    return node;
}
