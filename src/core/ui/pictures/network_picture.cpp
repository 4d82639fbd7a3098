#include "core/ui/pictures/network_picture.h"

#include "core/async/clock.h"
#include "core/di/service_container.h"

#include <QElapsedTimer>
#include <QQuickWindow>

using namespace std::chrono_literals;

// How often an animated picture that is out of view checks whether it is visible again.
static constexpr auto checkInterval = 250ms;

NetworkPicture::NetworkPicture(QQuickItem* parent)
    : PictureItem(parent)
{
    connect(this, &NetworkPicture::sourceChanged, this, &QQuickItem::polish);
}

QRectF NetworkPicture::paintedRect() const
{
    if (m_isCropped || image().isNull())
        return boundingRect();
    const QSizeF size = QSizeF(image().size()).scaled(this->size(), Qt::KeepAspectRatio);
    QRectF painted(QPointF(), size);
    painted.moveCenter(boundingRect().center());
    return painted;
}

void NetworkPicture::reload()
{
    m_source = {};
    polish();
}

void NetworkPicture::updatePolish()
{
    if (!window())
        return;
    const qreal ratio = window()->effectiveDevicePixelRatio();
    const PictureForm form{
        .size = (size() * ratio * m_magnification).toSize(),
        .cornerRadius = m_cornerRadius * ratio,
        .isCropped = m_isCropped,
        .isRoundBelow = m_isRoundBelow,
    };
    const PictureSource source{m_address, m_isAvatar, m_version};
    if (source == m_source && form == m_form)
        return;
    const bool isOtherPicture = source.addressWithoutVersion() != m_source.addressWithoutVersion();
    m_source = source;
    m_form = form;
    m_request.reset();
    m_animation.reset();
    m_nextImage = {};
    m_isLoaded = false;
    m_picture = follow();
    if (isOtherPicture && !m_isLoaded)
        show({}, Loading);
}

Subscription NetworkPicture::follow()
{
    if (m_source.address.isEmpty() || m_form.size.isEmpty())
        return {};
    if (!m_pictures)
        m_pictures = services().resolve<Pictures>();
    return m_pictures->follow(
        m_source, m_form, [this](const ShownPicture& picture) { show(picture); });
}

void NetworkPicture::show(const ShownPicture& picture)
{
    m_isLoaded = true;
    show(picture.image, picture.image.isNull() ? Failed : Ready);
    if (!picture.moves)
        return;
    m_movingSize = picture.size;
    m_request = std::make_shared<OwnedStop>();
    animate();
}

void NetworkPicture::show(const QImage& image, Status status)
{
    const bool isOtherSize = image.size() != this->image().size();
    setImage(image);
    if (isOtherSize)
        Q_EMIT paintedRectChanged();
    if (status == m_status)
        return;
    m_status = status;
    Q_EMIT statusChanged();
}

// While the picture is out of view, its decoder is released.
void NetworkPicture::animate()
{
    const auto clock = services().resolve<Clock>();
    if (!isInView()) {
        m_animation.reset();
        m_nextImage = clock->after(checkInterval, [this] { animate(); });
        return;
    }
    if (m_animation)
        return showNextImage();
    deliver(m_pictures->movingPicture(m_source, m_movingSize, m_form, m_request->token()), this,
        [this, clock, request = std::weak_ptr(m_request)](
            const std::shared_ptr<MovingPicture>& animation) {
            if (request.expired())
                return;
            m_animation = animation;
            if (animation)
                showNextImage();
            else
                m_nextImage = clock->after(4 * checkInterval, [this] { animate(); });
        });
}

void NetworkPicture::showNextImage()
{
    QElapsedTimer timer;
    timer.start();
    deliver(m_animation->next(), this,
        [this, timer, request = std::weak_ptr(m_request)](
            const std::optional<PictureFrames::Frame>& next) {
            if (request.expired() || !next)
                return;
            // Subtracts the time for decoding, so that the animation keeps its speed.
            const auto pause = std::chrono::milliseconds(
                std::max<qint64>(next->milliseconds - timer.elapsed(), 1));
            show(next->image, Ready);
            m_nextImage = services().resolve<Clock>()->after(pause, [this] { animate(); });
        });
}

bool NetworkPicture::isInView() const
{
    if (!isVisible() || !window() || !window()->isExposed())
        return false;
    QRectF seen = mapRectToScene(boundingRect()) & QRectF(QPointF(), window()->size());
    for (const QQuickItem* item = parentItem(); item && !seen.isEmpty();
        item = item->parentItem()) {
        if (item->clip())
            seen &= item->mapRectToScene(item->boundingRect());
    }
    return !seen.isEmpty();
}

void NetworkPicture::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemDevicePixelRatioHasChanged || (change == ItemSceneChange && data.window))
        polish();
    PictureItem::itemChange(change, data);
}

void NetworkPicture::geometryChange(const QRectF& next, const QRectF& previous)
{
    if (next.size() != previous.size()) {
        polish();
        Q_EMIT paintedRectChanged();
    }
    PictureItem::geometryChange(next, previous);
}
