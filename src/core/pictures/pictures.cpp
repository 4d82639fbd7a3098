#include "core/pictures/pictures.h"

#include "core/async/background.h"
#include "core/async/owned_stop.h"
#include "core/pictures/picture_reader.h"

#include <QCoreApplication>

using namespace std::chrono_literals;

static constexpr qsizetype maxDecodedKilobytes = 64'000;

static constexpr qsizetype maxRecentDownloadBytes = 8'000'000;
static constexpr auto recentDownloadLifetime = 10s;

static constexpr int maxReads = 2;
static constexpr int maxDownloads = 4; // leaves connections for other requests
static constexpr int maxDecoders = 2;

// After this time a download frees its slot for the next one, but continues.
static constexpr auto maxTurn = 30s;

static constexpr std::chrono::seconds minPause = 30s;
static constexpr std::chrono::seconds maxPause = 10min;

static QString keyOf(const QString& source, const PictureForm& form)
{
    return QStringLiteral("%1x%2 %3 %4%5 %6")
        .arg(form.size.width())
        .arg(form.size.height())
        .arg(form.cornerRadius)
        .arg(int(form.isCropped))
        .arg(int(form.isRoundBelow))
        .arg(source);
}

// Shared by all views that wait for the same picture. The download is cancelled with the last one.
struct Pictures::PictureRequest {
    PictureRequest(Pictures& owner, PictureSource wanted)
        : pictures(owner)
        , source(std::move(wanted))
    {
    }
    PictureRequest(const PictureRequest&) = delete;
    PictureRequest& operator=(const PictureRequest&) = delete;
    ~PictureRequest() { pictures.m_requests.remove(source.key()); }

    Pictures& pictures;
    PictureSource source;
    SharedRequests<QString, Bytes> loading;
    SharedRequests<QString, MaybeShown> decoding; // key: the form
    std::chrono::seconds pause = minPause / 2; // until the next attempt
    OwnedStop end;
};

struct Pictures::Follower {
    std::shared_ptr<KeptAlive> pictures;
    PictureForm form;
    Listener listener;
    bool hasPicture; // maybe an older version
    std::shared_ptr<PictureRequest> request;
    Subscription nextAttempt = {};
};

// The semaphores serve the newest request first, because older ones may have scrolled out of view.
Pictures::Pictures(std::shared_ptr<HttpTransport> transport, std::shared_ptr<UserCache> store,
    std::shared_ptr<Clock> clock, std::shared_ptr<LiveConnection> connection)
    : m_transport(std::move(transport))
    , m_store(std::move(store))
    , m_clock(std::move(clock))
    , m_connection(std::move(connection))
    , m_decoded(maxDecodedKilobytes)
    , m_lastDownloads(maxRecentDownloadBytes)
    , m_reads(maxReads, AsyncSemaphore::Next::last)
    , m_avatars(makeLane())
    , m_others(makeLane())
{
}

Pictures::Lane Pictures::makeLane()
{
    const auto threads = std::make_shared<QThreadPool>();
    threads->setMaxThreadCount(maxDecoders);
    return {AsyncSemaphore(maxDownloads, AsyncSemaphore::Next::last),
        AsyncSemaphore(maxDecoders, AsyncSemaphore::Next::last), threads};
}

std::shared_ptr<Pictures::PictureRequest> Pictures::request(const PictureSource& source)
{
    const QString key = source.key();
    auto found = m_requests.value(key).lock();
    if (!found) {
        found = std::make_shared<PictureRequest>(*this, source);
        m_requests.insert(key, found);
    }
    return found;
}

Subscription Pictures::follow(
    const PictureSource& source, const PictureForm& form, const Listener& listener)
{
    bool hasPicture = false;
    if (const Decoded* found = m_decoded.object(keyOf(source.addressWithoutVersion(), form))) {
        const Decoded known = *found; // a copy, because the listener may change the cache
        listener(known.picture);
        if (known.sourceKey == source.key())
            return {};
        hasPicture = true;
    }
    const auto follower = std::make_shared<Follower>(
        Follower{shared_from_this(), form, listener, hasPicture, request(source)});
    std::ignore = serve(follower);
    return Subscription(follower);
}

Task<> Pictures::serve(std::weak_ptr<Follower> waiting)
{
    // Only the followers own the request, so that it is cancelled with the last one.
    const MaybeShown picture = co_await [&] {
        const auto follower = waiting.lock();
        const PictureForm form = follower->form;
        return follower->request->decoding.ask(
            keyOf({}, form), [=, this, request = std::weak_ptr(follower->request)] {
                return decode(request, form);
            });
    }();
    const auto follower = waiting.lock();
    if (!follower)
        co_return;
    if (picture) {
        follower->request.reset();
        follower->listener(*picture);
        co_return;
    }
    const auto retry = [this, waiting] {
        if (const auto present = waiting.lock()) {
            present->nextAttempt = {};
            std::ignore = serve(waiting);
        }
    };
    // The next connection may come before the pause ends.
    follower->nextAttempt = {m_clock->after(follower->request->pause, retry),
        m_connection->number.subscribe([=, former = m_connection->number.value()](int connection) {
            if (connection != 0 && connection != former)
                retry();
        })};
    if (!follower->hasPicture)
        follower->listener({.mayLoadLater = true});
}

Task<Pictures::MaybeShown> Pictures::decode(std::weak_ptr<PictureRequest> request, PictureForm form)
{
    const PictureSource source = request.lock()->source;
    Task<Bytes> loading = bytes(request.lock()); // must not own the request while it waits
    const Bytes found = co_await loading;
    if (!found)
        co_return std::nullopt;
    ShownPicture picture;
    if (!found->isEmpty()) {
        Lane& lane = laneOf(source);
        const std::shared_ptr<void> slot = co_await lane.decoders.take();
        if (request.expired())
            co_return std::nullopt;
        picture = co_await runInBackground(
            [picture = *found, form,
                maker = source.isAvatar ? PictureMaker::colleague : PictureMaker::anybody] {
                return picture_decoder::decode(picture, form, maker);
            },
            lane.threads.get());
    }
    // Also stores that a person has no avatar, so that the next view doesn't request it again.
    if (source.isAvatar || !picture.size.isEmpty()) {
        m_decoded.insert(keyOf(source.addressWithoutVersion(), form),
            new Decoded{picture, source.key()}, picture.image.sizeInBytes() / 1000 + 1);
    }
    co_return picture;
}

Task<Pictures::Bytes> Pictures::bytes(const std::shared_ptr<PictureRequest>& request)
{
    return request->loading.ask(
        {}, [=, this, request = std::weak_ptr(request)] { return load(request); });
}

// Waits until the current event is handled. Scrolling may cancel many requests in one event, and
// none of them should begin a download before it is cancelled.
static Task<> endOfThisEvent()
{
    const Promise<bool> ended;
    QMetaObject::invokeMethod(
        QCoreApplication::instance(), [ended] { ended.completeOnce(true); }, Qt::QueuedConnection);
    co_await ended;
}

Task<Pictures::Bytes> Pictures::load(std::weak_ptr<PictureRequest> request)
{
    const PictureSource source = request.lock()->source;
    if (const QByteArray* last = m_lastDownloads.object(source.key()))
        co_return *last;
    std::shared_ptr<void> slot = co_await m_reads.take();
    if (request.expired())
        co_return std::nullopt;
    if (Bytes stored = co_await m_store->read(source.key()))
        co_return stored;
    slot.reset();
    slot = co_await laneOf(source).downloads.take();
    co_await endOfThisEvent();
    const Subscription turn = m_clock->after(maxTurn, [&slot] { slot.reset(); });
    co_return co_await download(request);
}

Task<Pictures::Bytes> Pictures::download(std::weak_ptr<PictureRequest> waiting)
{
    HttpRequest httpRequest{.method = "GET"};
    PictureSource source;
    if (const auto request = waiting.lock()) {
        source = request->source;
        httpRequest.url = QUrl(source.address);
        httpRequest.followsRedirects = !source.isAvatar;
        httpRequest.stop = request->end.token();
    } else {
        co_return std::nullopt;
    }
    if (!isWebAddress(httpRequest.url))
        co_return QByteArray();
    const auto reply = co_await m_transport->send(std::move(httpRequest));
    const bool isThere = reply && reply->status == 200;
    const bool isGone = reply && (reply->status == 404 || reply->status == 410);
    if (isThere || isGone) {
        const QByteArray picture = isThere ? reply->body : QByteArray();
        if (isGone || beginsPicture(picture)) // not the sign-in page of a hotel's network
            keep(source, picture);
        co_return picture;
    }
    // The pause increases only if the service refuses. After a network failure, the next attempt
    // may succeed at once.
    if (const auto request = waiting.lock()) {
        request->pause = reply ? std::clamp(2 * request->pause, minPause, maxPause) : minPause;
    }
    co_return std::nullopt;
}

void Pictures::keep(const PictureSource& source, const QByteArray& picture)
{
    // Don't cache "no picture" without a version: it couldn't be replaced later.
    if (picture.isEmpty() && source.version == 0)
        return;
    std::ignore = m_store->write(source.key(), picture);
    m_lastDownloads.insert(source.key(), new QByteArray(picture), picture.size() + 1);
    m_forgetting = m_clock->after(recentDownloadLifetime, [this] { m_lastDownloads.clear(); });
}

Task<std::shared_ptr<MovingPicture>> Pictures::movingPicture(
    PictureSource source, QSize size, PictureForm form, std::stop_token stop)
{
    const std::shared_ptr<void> reservation = m_movingPictureLimit.reserve(size);
    if (!reservation)
        co_return nullptr;
    auto waiting = request(source);
    const std::stop_callback end(stop, [&waiting] { waiting.reset(); });
    const Bytes found = co_await bytes(waiting);
    co_return std::make_shared<MovingPicture>(
        std::make_shared<PictureFrames>(found.value_or(QByteArray()), size, form), reservation,
        m_others.threads);
}
