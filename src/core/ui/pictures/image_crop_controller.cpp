#include "core/ui/pictures/image_crop_controller.h"

#include "core/di/service_container.h"

#include <algorithm>
#include <cmath>

// The minimum width and height of the cropped part, in pixels of the picture.
static constexpr qreal minPixels = 40;

// Initially, a landscape picture is higher than the crop window by this length.
static constexpr qreal initialMargin = 32;

static constexpr qreal wheelStep = 200; // turning the wheel this far zooms by the factor e

// After this time without a movement, the visible part is decoded in a higher resolution.
static constexpr std::chrono::milliseconds pauseBeforeSharpening(150);

static constexpr qreal maxPixelRatio = 2; // device pixels per unit of the view

ImageCropController::ImageCropController(QObject* parent)
    : QObject(parent)
    , m_clock(services().resolve<Clock>())
{
}

void ImageCropController::setPicture(const PickedImage& picture)
{
    m_picture = picture;
    m_detail = {};
    m_scale = std::min(cropInitialScale(), cropMaxScale());
    m_offset = QRectF(QPointF(), viewSize()).center() * (1 - m_scale);
    Q_EMIT pictureChanged();
    Q_EMIT moved();
}

// The smallest size at which the picture covers the crop window.
QSizeF ImageCropController::cropFittedSize() const
{
    return QSizeF(m_picture.size).scaled(cropSize(), cropSize(), Qt::KeepAspectRatioByExpanding);
}

QRectF ImageCropController::cropFittedRect() const
{
    QRectF fitted(QPointF(), cropFittedSize());
    fitted.moveCenter(QRectF(QPointF(), viewSize()).center());
    return fitted;
}

QRectF ImageCropController::cropViewportRect() const
{
    QRectF window(0, 0, cropSize(), cropSize());
    window.moveCenter(QRectF(QPointF(), viewSize()).center());
    return window;
}

qreal ImageCropController::cropMaxScale() const
{
    const qreal shortest = std::min(m_picture.size.width(), m_picture.size.height());
    return std::max(shortest / minPixels, 1.0);
}

qreal ImageCropController::cropInitialScale() const
{
    const bool isPortrait = m_picture.size.width() < m_picture.size.height();
    return isPortrait ? viewSize().width() / cropFittedSize().width()
                      : (cropSize() + initialMargin) / cropFittedSize().height();
}

QRectF ImageCropController::pictureRect() const
{
    const QRectF fitted = cropFittedRect();
    return {fitted.topLeft() * m_scale + m_offset, fitted.size() * m_scale};
}

void ImageCropController::onCropScaleStart(QPointF focal)
{
    m_isScaling = false;
    m_startScale = m_scale;
    m_startFocal = toScene(focal);
}

void ImageCropController::onCropScaleUpdate(QPointF focal, qreal scale)
{
    m_isScaling |= scale != 1;
    if (m_isScaling)
        m_scale = std::clamp(m_startScale * scale, 1.0, cropMaxScale());
    translate(toScene(focal) - m_startFocal);
    // The next movement counts from here, so a picture that has stopped at an edge moves again as
    // soon as the pointer turns back.
    m_startFocal = toScene(focal);
}

void ImageCropController::onCropPointerSignal(QPointF pointer, qreal distance)
{
    const QPointF before = toScene(pointer);
    m_scale = std::clamp(m_scale * std::exp(-distance / wheelStep), 1.0, cropMaxScale());
    translate(toScene(pointer) - before);
}

void ImageCropController::moveBy(QPointF distance)
{
    translate(distance / m_scale);
}

// `distance` is in units of the fitted picture. The picture always covers the crop window.
void ImageCropController::translate(QPointF distance)
{
    m_offset += distance * m_scale;
    const QRectF picture = pictureRect();
    const QRectF window = cropViewportRect();
    m_offset -= {
        std::max(picture.left() - window.left(), 0.0), std::max(picture.top() - window.top(), 0.0)};
    m_offset += {std::max(window.right() - picture.right(), 0.0),
        std::max(window.bottom() - picture.bottom(), 0.0)};
    Q_EMIT moved();
    m_sharpenTimer = m_clock->after(pauseBeforeSharpening, [this] { sharpen(); });
}

void ImageCropController::sharpen()
{
    const QRectF picture = pictureRect();
    const bool isSharp
        = m_picture.preview.width() >= std::min<qreal>(picture.width(), m_picture.size.width());
    if (isSharp)
        return;
    if (std::exchange(m_isSharpening, true)) {
        m_sharpenTimer = m_clock->after(pauseBeforeSharpening, [this] { sharpen(); });
        return;
    }
    const qreal pixelsPerUnit = m_picture.size.width() / picture.width();
    const QRectF visible = (picture & QRectF(QPointF(), viewSize())).translated(-picture.topLeft());
    const QRect part
        = QRectF(visible.topLeft() * pixelsPerUnit, visible.size() * pixelsPerUnit).toAlignedRect()
        & QRect(QPoint(), m_picture.size);
    const QSize size
        = part.size().boundedTo((QSizeF(part.size()) * maxPixelRatio / pixelsPerUnit).toSize());
    deliver(partOfPickedImage(m_picture.bytes, part, size), this,
        [this, part, picture = m_picture](const QImage& image) {
            m_isSharpening = false;
            if (picture != m_picture)
                return;
            m_detail = image;
            m_detailPart = part;
            Q_EMIT detailChanged();
            Q_EMIT moved();
        });
}

QRectF ImageCropController::detailRect() const
{
    const QRectF picture = pictureRect();
    const qreal scale = picture.width() / m_picture.size.width();
    return {picture.topLeft() + QPointF(m_detailPart.topLeft()) * scale,
        QSizeF(m_detailPart.size()) * scale};
}

QRect ImageCropController::cropPart() const
{
    const QRectF picture = pictureRect();
    const QRectF window = cropViewportRect().translated(-picture.topLeft());
    const qreal pixelsPerUnit = m_picture.size.width() / picture.width();
    const QPoint first = (window.topLeft() * pixelsPerUnit).toPoint();
    const QPoint end = (window.bottomRight() * pixelsPerUnit).toPoint();
    const QRect part = QRect(first, QSize(end.x() - first.x(), end.y() - first.y()))
        & QRect(QPoint(), m_picture.size);
    const int side = std::min(part.width(), part.height());
    return {part.topLeft(), QSize(side, side)};
}
