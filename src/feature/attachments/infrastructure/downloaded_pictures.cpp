/*
 * Loads pictures by web address, from the store first and then over HTTP, and decodes them on a
 * small thread pool. fetch(), picture() and movingPicture() all begin with bytes(), where requests
 * for the same address share one load, and then pass the bytes to m_decoders. Decoded still
 * pictures go into a memory cache that known() reads without waiting. Moving ones are decoded
 * image by image and count against a shared budget of pixels.
 */
#include "feature/attachments/infrastructure/downloaded_pictures.h"

#include "core/async/background.h"
#include "feature/attachments/infrastructure/picture_decoder.h"

// In kilobytes.
static constexpr qsizetype decodedLimit = 64'000;

static constexpr int mostDownloads = 4; // the services have other things to say, too

// All that move at the same time. Each takes several times the memory of one of its images.
static constexpr qint64 mostMovingPixels = 12'000'000;

static QString keyOf(const QString& address, const PictureForm& form)
{
    // The address goes in last, because a later arg() would take an escape in it, such as "%2F",
    // for a placeholder. A cropped 40x30 form with radius 8 that isn't round below gives "40x30 8
    // 10 " and the address.
    return QStringLiteral("%1x%2 %3 %4%5 %6")
        .arg(form.size.width())
        .arg(form.size.height())
        .arg(form.cornerRadius)
        .arg(int(form.isCropped))
        .arg(int(form.isRoundBelow))
        .arg(address);
}

DownloadedPictures::DownloadedPictures(
    std::shared_ptr<HttpTransport> transport, std::shared_ptr<PreviewStore> store)
    : m_transport(std::move(transport))
    , m_store(std::move(store))
    , m_downloads(mostDownloads, Places::Next::last) // who asked last is still looking
    , m_decoded(decodedLimit)
{
    m_decoders->setMaxThreadCount(2);
}

Task<std::optional<QSize>> DownloadedPictures::fetch(QString address)
{
    const Bytes found = co_await bytes(address);
    if (!found)
        co_return std::nullopt;
    co_return co_await runInBackground(
        [picture = *found] { return picture_decoder::sizeOf(picture); }, m_decoders.get());
}

ShownPicture DownloadedPictures::known(const QString& address, const PictureForm& form)
{
    const ShownPicture* decoded = m_decoded.object(keyOf(address, form));
    return decoded ? *decoded : ShownPicture();
}

Task<ShownPicture> DownloadedPictures::picture(
    QString address, PictureForm form, std::weak_ptr<void> asker)
{
    const Bytes found = co_await bytes(address);
    // The asker may have gone during the download. It is asked again on the pool's thread, since
    // the decoding may have waited behind others.
    if (!found || found->isEmpty() || asker.expired())
        co_return ShownPicture();
    const ShownPicture decoded = co_await runInBackground(
        [picture = *found, form, asker] {
            return asker.expired() ? ShownPicture() : picture_decoder::decode(picture, form);
        },
        m_decoders.get());
    if (!decoded.image.isNull()) {
        // The cost is in kilobytes, plus one so that a tiny image isn't free: 1,000,000 bytes cost
        // 1001, so 63 such images fit. The cache owns its copy and may delete it at any insert, so
        // callers get copies of their own.
        m_decoded.insert(keyOf(address, form), new ShownPicture(decoded),
            decoded.image.sizeInBytes() / 1000 + 1);
    }
    co_return decoded;
}

Task<DownloadedPictures::Bytes> DownloadedPictures::bytes(QString address)
{
    // Waits on a copy, because the entry is removed from the hash before the waiting ends.
    if (const auto loading = m_loading.constFind(address); loading != m_loading.constEnd())
        co_return co_await OnceCompleter(*loading);
    const OnceCompleter<Bytes> completer;
    m_loading.insert(address, completer);
    Bytes found = co_await m_store->read(address);
    if (!found)
        found = co_await download(address);
    // Removed before the waiters go on, so that a new request starts a new load and a failure
    // isn't remembered.
    m_loading.remove(address);
    completer.completeOnce(found);
    co_return found;
}

Task<DownloadedPictures::Bytes> DownloadedPictures::download(QString address)
{
    const QUrl url(address);
    if (!isWebAddress(url))
        co_return QByteArray();
    std::shared_ptr<void> place = co_await m_downloads.take();
    const auto reply
        = co_await m_transport->send({.method = "GET", .url = url, .followsRedirects = true});
    place.reset();
    // No reply or a 503 may pass, so the answer is "can't be told now". A 404 means that there is
    // no picture. Only a 200 is stored, so the others are asked for again next time.
    if (!reply || reply->status >= 500)
        co_return std::nullopt;
    if (reply->status != 200)
        co_return QByteArray();
    std::ignore = m_store->write(address, reply->body);
    co_return reply->body;
}

namespace {

// Holds its share of the pixel budget from construction to destruction. The counter is a plain
// integer, so these objects must be created and destroyed on the thread that checks it.
class DecodedMovingPicture : public MovingPicture {
public:
    DecodedMovingPicture(const QByteArray& picture, const PictureForm& form, qint64 pixels,
        std::shared_ptr<qint64> allPixels, std::shared_ptr<QThreadPool> decoders)
        : m_frames(std::make_shared<PictureFrames>(picture, form))
        , m_pixels(pixels)
        , m_allPixels(std::move(allPixels))
        , m_decoders(std::move(decoders))
    {
        *m_allPixels += m_pixels;
    }
    ~DecodedMovingPicture() override { *m_allPixels -= m_pixels; }

    Task<std::optional<Image>> next() override
    {
        // The task shares the frames, so they outlive this object if it goes while an image is
        // being decoded.
        co_return co_await runInBackground(
            [frames = m_frames] { return frames->next(); }, m_decoders.get());
    }

private:
    std::shared_ptr<PictureFrames> m_frames;
    qint64 m_pixels;
    std::shared_ptr<qint64> m_allPixels;
    std::shared_ptr<QThreadPool> m_decoders;
};

} // namespace

Task<std::shared_ptr<MovingPicture>> DownloadedPictures::movingPicture(
    QString address, PictureForm form)
{
    const Bytes found = co_await bytes(address);
    if (!found || found->isEmpty())
        co_return nullptr;
    const QSize size = co_await runInBackground(
        [picture = *found] { return picture_decoder::sizeOf(picture); }, m_decoders.get());
    const qint64 pixels = qint64(size.width()) * size.height();
    // Three pictures of 2000x2000 make exactly 12,000,000 and fit; a fourth is refused. Nothing is
    // awaited between this check and the constructor that adds the pixels, so two callers can't
    // take the same room.
    if (pixels == 0 || *m_movingPixels + pixels > mostMovingPixels)
        co_return nullptr;
    co_return std::make_shared<DecodedMovingPicture>(
        *found, form, pixels, m_movingPixels, m_decoders);
}
