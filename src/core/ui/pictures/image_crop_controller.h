#pragma once

#include "core/async/clock.h"
#include "core/pictures/picked_image.h"

#include <QObject>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

// How a picture lies under the round window that is cut out of it. It is dragged and zoomed, and
// always covers the window. Lengths are those of the view, unless it says pixels of the picture.
class ImageCropController : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PickedImage picture READ picture WRITE setPicture NOTIFY pictureChanged)
    Q_PROPERTY(QSizeF viewSize READ viewSize CONSTANT)
    Q_PROPERTY(qreal cropSize READ cropSize CONSTANT)
    Q_PROPERTY(QImage preview READ preview NOTIFY pictureChanged)
    Q_PROPERTY(QRectF pictureRect READ pictureRect NOTIFY moved)
    Q_PROPERTY(QImage detail READ detail NOTIFY detailChanged)
    Q_PROPERTY(QRectF detailRect READ detailRect NOTIFY moved)

public:
    explicit ImageCropController(QObject* parent = nullptr);

    static constexpr QSizeF viewSize() { return {700, 350}; }
    static constexpr qreal cropSize() { return 315; }

    const PickedImage& picture() const { return m_picture; }
    void setPicture(const PickedImage& picture);

    // The whole picture, and where it is drawn.
    const QImage& preview() const { return m_picture.preview; }
    QRectF pictureRect() const;

    // What was in sight when the picture last came to rest, as sharp as it is, over the preview.
    const QImage& detail() const { return m_detail; }
    QRectF detailRect() const;

    // A drag, or two fingers, whose middle is at the focal point and whose distance has grown so
    // many times since the start.
    Q_INVOKABLE void onCropScaleStart(QPointF focal);
    Q_INVOKABLE void onCropScaleUpdate(QPointF focal, qreal scale);

    // The wheel was turned over this point, by so much.
    Q_INVOKABLE void onCropPointerSignal(QPointF pointer, qreal distance);

    Q_INVOKABLE void moveBy(QPointF distance);

    // What the window shows, in pixels of the picture.
    Q_INVOKABLE QRect cropPart() const;

Q_SIGNALS:
    void pictureChanged();
    void moved();
    void detailChanged();

private:
    QSizeF cropFittedSize() const;
    QRectF cropFittedRect() const;
    QRectF cropViewportRect() const;
    qreal cropMaxScale() const;
    qreal cropInitialScale() const;

    QPointF toScene(QPointF point) const { return (point - m_offset) / m_scale; }
    void translate(QPointF distance);
    void sharpen();

    std::shared_ptr<Clock> m_clock;
    PickedImage m_picture;

    // From the fitted picture, in the middle of the view, to where it is seen.
    qreal m_scale = 1;
    QPointF m_offset;

    bool m_isScaling = false; // and not only dragging
    qreal m_startScale = 1;
    QPointF m_startFocal;

    QImage m_detail;
    QRect m_detailPart; // in pixels of the picture
    bool m_isSharpening = false;
    Subscription m_rest;
};
