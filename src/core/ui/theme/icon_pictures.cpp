/*
 * Draws SVG icons from the program's resources and hands them to QML as images. url() packs tint
 * and path into an id, which requestImage() takes apart again; paint() goes the same way without
 * QML.
 */
#include "core/ui/theme/icon_pictures.h"

#include <QPainter>
#include <QQmlEngine>
#include <QQuickImageProvider>
#include <QSvgRenderer>

using namespace Qt::StringLiterals;

namespace {

// Paints icons in the size that the screen needs, in device pixels. Qt Quick caches them.
class IconProvider : public QQuickImageProvider {
public:
    IconProvider()
        : QQuickImageProvider(Image)
    {
    }

    // The id is the tint's ARGB value, a slash and the icon's path.
    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override
    {
        // Takes everything after the first slash, so the path may contain more:
        // "ff0069ff/icons/a.svg" becomes ":/icons/a.svg".
        QSvgRenderer drawing(u":/"_s + id.section(u'/', 1));
        drawing.setAspectRatioMode(Qt::KeepAspectRatio);
        *size = drawing.defaultSize();
        // If either side of the requested size is 0 or less, the drawing's own size is used.
        const QSize pixels = requestedSize.isEmpty() ? *size : requestedSize;
        QImage image(pixels, QImage::Format_ARGB32_Premultiplied);
        // For example, if the drawing couldn't be loaded and so has no size.
        if (image.isNull())
            return image;
        image.fill(Qt::transparent);
        QPainter painter(&image);
        drawing.render(&painter);
        const QColor tint = QColor::fromRgba(id.section(u'/', 0, 0).toUInt(nullptr, 16));
        if (tint.alpha() > 0) {
            // Replaces the colours but keeps the shape, as the icon's alpha is multiplied by the
            // tint's.
            painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
            painter.fillRect(image.rect(), tint);
        }
        return image;
    }
};

} // namespace

static const QString providerName = u"icon"_s;

void IconPictures::addProviderTo(QQmlEngine& engine)
{
    // Adding a second one would replace the provider that an IconPictures may still point to.
    if (!engine.imageProvider(providerName))
        engine.addImageProvider(providerName, new IconProvider);
}

IconPictures* IconPictures::create(QQmlEngine* engine, QJSEngine*)
{
    addProviderTo(*engine);
    return new IconPictures(static_cast<QQuickImageProvider*>(engine->imageProvider(providerName)));
}

static QString idOf(const QString& icon, const QColor& tint)
{
    // The icon is inserted last, so a "%1" in its name stays untouched.
    return u"%1/%2"_s.arg(tint.rgba(), 8, 16, QChar(u'0')).arg(icon);
}

QString IconPictures::url(const QString& icon, const QColor& tint)
{
    // The host must match `providerName`.
    return u"image://icon/"_s + idOf(icon, tint);
}

QImage IconPictures::paint(const QString& icon, const QSize& pixels) const
{
    QSize originalSize;
    return m_provider->requestImage(idOf(icon, Qt::transparent), &originalSize, pixels);
}
