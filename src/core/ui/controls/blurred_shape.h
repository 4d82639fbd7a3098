#pragma once

#include <QImage>

// A rounded rectangle with soft edges, in the middle of an image that is larger by the blur's
// reach on each side. All sizes are in logical pixels.
QImage blurredShape(
    QSizeF size, qreal radius, qreal blur, const QColor& color, qreal devicePixelRatio);

// How far the soft edge reaches beyond the shape.
qreal blurReach(qreal blur);
