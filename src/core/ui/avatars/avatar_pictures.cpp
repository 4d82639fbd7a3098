#include "core/ui/avatars/avatar_pictures.h"

#include "core/async/background.h"
#include "core/di/registration_helper.h"
#include "core/platform/files/known_folders.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>
#include <QPainterPath>

static constexpr qint64 storeLimit = 64LL * 1024 * 1024;
static constexpr int paintedPixelsLimit = 8 * 1024 * 1024;

// The whole picture, as large as it fits, cut to a circle.
static QImage roundPicture(QByteArray bytes, int pixels)
{
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    const QSize size = reader.size().scaled(pixels, pixels, Qt::KeepAspectRatio);
    reader.setScaledSize(size);
    const QImage picture = reader.read();
    if (picture.isNull())
        return {};

    QImage painted(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
    painted.fill(Qt::transparent);
    QPainter painter(&painted);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    QBrush brush(picture);
    const QPoint corner((pixels - picture.width()) / 2, (pixels - picture.height()) / 2);
    brush.setTransform(QTransform::fromTranslate(corner.x(), corner.y()));
    painter.setBrush(brush);
    painter.setClipRect(QRect(corner, picture.size()));
    painter.drawEllipse(painted.rect());
    return painted;
}

AvatarPictures::AvatarPictures(std::shared_ptr<HttpTransport> transport, const QString& folder)
    : m_transport(std::move(transport))
    , m_store(folder)
    , m_painted(paintedPixelsLimit)
{
    std::ignore = runInBackground([store = m_store] { store.trim(storeLimit); });
}

Task<QImage> AvatarPictures::picture(AvatarPictureKey key, int pixels)
{
    const QString name = key.text() + u' ' + QString::number(pixels);
    if (const QImage* painted = m_painted.object(name))
        co_return *painted;
    const std::optional<QByteArray> downloaded = co_await bytes(key);
    if (!downloaded)
        co_return QImage();
    const QImage painted = co_await runInBackground(
        [picture = *downloaded, pixels] { return roundPicture(picture, pixels); });
    // Also that there is none: the next row of the same person needn't ask again.
    m_painted.insert(name, new QImage(painted), qsizetype(pixels) * pixels);
    co_return painted;
}

Task<std::optional<QByteArray>> AvatarPictures::bytes(AvatarPictureKey key)
{
    const QString name = key.text();
    if (const auto loading = m_loading.constFind(name); loading != m_loading.constEnd())
        co_return co_await OnceCompleter(*loading);
    const OnceCompleter<std::optional<QByteArray>> completer;
    m_loading.insert(name, completer);
    const std::optional<QByteArray> found = co_await download(key);
    m_loading.remove(name);
    completer.completeOnce(found);
    co_return found;
}

Task<std::optional<QByteArray>> AvatarPictures::download(AvatarPictureKey key)
{
    const QString name = key.text();
    const auto stored
        = co_await runInBackground([store = m_store, name] { return store.read(name); });
    if (stored)
        co_return stored;
    const auto reply = co_await m_transport->send({.method = "GET", .url = QUrl(key.address)});
    if (!reply)
        co_return std::nullopt;
    if (reply->status != 200)
        co_return QByteArray();
    std::ignore = runInBackground(
        [store = m_store, name, picture = reply->body] { store.write(name, picture); });
    co_return reply->body;
}

QString avatarServiceAddress(ServiceContainer& services)
{
    const bool isTest = services.environment() == Environment::test;
    return (isTest ? QStringLiteral("http://") : QStringLiteral("https://"))
        + services.resolveNamed<QString>(QStringLiteral("avatarBaseUrl"));
}

void registerAvatars(RegistrationHelper& helper)
{
    helper.registerLazySingleton<AvatarPictures>([](ServiceContainer& container) {
        return std::make_shared<AvatarPictures>(container.resolve<HttpTransport>(),
            container.resolve<KnownFolders>()->cache + QStringLiteral("/avatars"));
    });
}
