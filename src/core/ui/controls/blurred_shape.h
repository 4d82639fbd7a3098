#pragma once

#include <QImage>

// Draws a rounded rectangle with blurred edges. The image is larger than the rectangle by
// `blurRadius(blur)` on each side. All sizes are in logical pixels.
QImage blurredShape(
    QSizeF size, qreal radius, qreal blur, const QColor& color, qreal devicePixelRatio);

// How far the blurred edge extends beyond the rectangle.
qreal blurRadius(qreal blur);
