#include "core/ui/controls/blurred_shape.h"

#include <QPainter>

#include <cmath>

namespace {

// Applies a box blur to a line of pixels. Three passes are close to a Gaussian blur.
void smoothLine(uchar* pixels, qsizetype step, int count, int reach)
{
    thread_local std::vector<uchar> line;
    for (int pass = 0; pass < 3; ++pass) {
        line.resize(size_t(count));
        for (int i = 0; i < count; ++i)
            line[size_t(i)] = pixels[i * step];
        const auto at = [&](int i) { return i < 0 || i >= count ? 0 : int(line[size_t(i)]); };

        const int width = 2 * reach + 1;
        int sum = 0;
        for (int i = -reach; i < reach; ++i)
            sum += at(i);
        for (int i = 0; i < count; ++i) {
            sum += at(i + reach);
            pixels[i * step] = uchar((sum + width / 2) / width);
            sum -= at(i - reach);
        }
    }
}

} // namespace

qreal blurRadius(qreal blur)
{
    return std::ceil(1.5 * blur);
}

QImage blurredShape(
    QSizeF size, qreal radius, qreal blur, const QColor& color, qreal devicePixelRatio)
{
    const qreal margin = blurRadius(blur);
    const QSizeF whole = size.grownBy({margin, margin, margin, margin});
    QImage shape((whole * devicePixelRatio).toSize(), QImage::Format_Alpha8);
    shape.setDevicePixelRatio(devicePixelRatio);
    shape.fill(0);
    {
        QPainter painter(&shape);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(Qt::black);
        painter.drawRoundedRect(QRectF({margin, margin}, size), radius, radius);
    }

    const int reach = int(std::lround(blur * devicePixelRatio / 2));
    for (int y = 0; y < shape.height(); ++y)
        smoothLine(shape.scanLine(y), 1, shape.width(), reach);
    for (int x = 0; x < shape.width(); ++x)
        smoothLine(shape.bits() + x, shape.bytesPerLine(), shape.height(), reach);

    QImage image(shape.size(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(devicePixelRatio);
    image.fill(color);
    QPainter painter(&image);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.drawImage(0, 0, shape);
    return image;
}
