#pragma once

#include "core/async/clock.h"
#include "core/pictures/picked_image.h"

#include <QObject>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

// The position and zoom of a picture behind a round crop window. The picture always covers the
// window. Lengths are in units of `viewSize`, unless a comment says pixels of the picture.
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

    // The part that was visible when the picture last stopped moving, in a higher resolution. It is
    // drawn over the preview.
    const QImage& detail() const { return m_detail; }
    QRectF detailRect() const;

    // For drag and pinch gestures. `focal` is the pointer or the middle between two fingers, and
    // `scale` is the zoom since the start of the gesture.
    Q_INVOKABLE void onCropScaleStart(QPointF focal);
    Q_INVOKABLE void onCropScaleUpdate(QPointF focal, qreal scale);

    // Zooms around `pointer` when the wheel is turned. A positive `distance` zooms out.
    Q_INVOKABLE void onCropPointerSignal(QPointF pointer, qreal distance);

    Q_INVOKABLE void moveBy(QPointF distance);

    // The part in the crop window, in pixels of the picture.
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

    // The zoom and shift of the picture, relative to the fitted picture in the middle of the view.
    qreal m_scale = 1;
    QPointF m_offset;

    bool m_isScaling = false; // true if the gesture has zoomed, not only dragged
    qreal m_startScale = 1;
    QPointF m_startFocal;

    QImage m_detail;
    QRect m_detailPart; // in pixels of the picture
    bool m_isSharpening = false;
    Subscription m_sharpenTimer;
};
