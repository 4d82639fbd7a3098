#include "core/pictures/pictures.h"

#include "core/async/background.h"

#include <QCoreApplication>

using namespace std::chrono_literals;

// In kilobytes.
static constexpr qsizetype decodedLimit = 64'000;

static constexpr int mostReads = 2;
static constexpr int mostDownloads = 4; // the services have other things to say, too
static constexpr int mostDecoders = 2;

static constexpr auto untilNextAttempt = 30s;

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

// All who wait for one picture share it. With the last of them its download ends.
struct Pictures::Demand {
    Demand(Pictures& owner, QString key)
        : pictures(owner)
        , sourceKey(std::move(key))
    {
    }
    Demand(const Demand&) = delete;
    Demand& operator=(const Demand&) = delete;
    ~Demand()
    {
        pictures.m_demands.remove(sourceKey);
        stop.request_stop();
    }

    Pictures& pictures;
    QString sourceKey;
    std::stop_source stop;
};

struct Pictures::Follower {
    std::shared_ptr<KeptAlive> pictures;
    PictureSource source;
    PictureForm form;
    Listener listener;
    bool hasPicture; // if only an older one
    std::shared_ptr<Demand> demand;
    Subscription nextAttempt = {};
};

// In each line who asked last comes first: the others may have been scrolled away.
Pictures::Pictures(std::shared_ptr<HttpTransport> transport, std::shared_ptr<UserCache> store,
    std::shared_ptr<Clock> clock)
    : m_transport(std::move(transport))
    , m_store(std::move(store))
    , m_clock(std::move(clock))
    , m_decoded(decodedLimit)
    , m_reads(mostReads, Places::Next::last)
    , m_downloads(mostDownloads, Places::Next::last)
    , m_decoders(mostDecoders, Places::Next::last)
    , m_room{std::make_shared<QThreadPool>()}
{
    m_room.threads->setMaxThreadCount(mostDecoders);
}

std::shared_ptr<Pictures::Demand> Pictures::demand(const PictureSource& source)
{
    const QString key = source.key();
    auto found = m_demands.value(key).lock();
    if (!found) {
        found = std::make_shared<Demand>(*this, key);
        m_demands.insert(key, found);
    }
    return found;
}

bool Pictures::isWanted(const PictureSource& source) const
{
    return m_demands.contains(source.key());
}

Subscription Pictures::follow(
    const PictureSource& source, const PictureForm& form, const Listener& listener)
{
    bool hasPicture = false;
    if (const Decoded* found = m_decoded.object(keyOf(source.place(), form))) {
        const Decoded known = *found; // the listener may ask for others
        listener(known.picture);
        if (known.sourceKey == source.key())
            return {};
        hasPicture = true;
    }
    const auto follower = std::make_shared<Follower>(
        Follower{shared_from_this(), source, form, listener, hasPicture, demand(source)});
    std::ignore = serve(follower);
    return Subscription(follower);
}

Task<> Pictures::serve(std::weak_ptr<Follower> waiting)
{
    const auto [source, form] = [&] {
        const auto follower = waiting.lock();
        return std::pair(follower->source, follower->form);
    }();
    const MaybeShown picture = co_await decoded(source, form);
    const auto follower = waiting.lock();
    if (!follower)
        co_return;
    if (picture) {
        follower->demand.reset();
        follower->listener(*picture);
        co_return;
    }
    follower->nextAttempt = m_clock->after(untilNextAttempt, [this, waiting] {
        if (!waiting.expired())
            std::ignore = serve(waiting);
    });
    if (!follower->hasPicture)
        follower->listener({});
}

Task<Pictures::MaybeShown> Pictures::decoded(const PictureSource& source, const PictureForm& form)
{
    return m_decoding.ask(keyOf(source.key(), form), [=, this] { return decode(source, form); });
}

Task<Pictures::MaybeShown> Pictures::decode(PictureSource source, PictureForm form)
{
    const Bytes found = co_await bytes(source);
    if (!found)
        co_return std::nullopt;
    ShownPicture picture;
    if (!found->isEmpty()) {
        const std::shared_ptr<void> place = co_await m_decoders.take();
        if (!isWanted(source))
            co_return std::nullopt;
        picture = co_await runInBackground(
            [picture = *found, form,
                maker = source.isAvatar ? PictureMaker::colleague : PictureMaker::anybody] {
                return picture_decoder::decode(picture, form, maker);
            },
            m_room.threads.get());
    }
    // Also that there is none: the next view of the same person needn't ask again.
    m_decoded.insert(keyOf(source.place(), form), new Decoded{picture, source.key()},
        picture.image.sizeInBytes() / 1000 + 1);
    co_return picture;
}

Task<Pictures::Bytes> Pictures::bytes(const PictureSource& source)
{
    return m_loading.ask(source.key(), [=, this] { return load(source); });
}

// Lets those go who go at the same time, before another has its turn.
static Task<> endOfThisEvent()
{
    const OnceCompleter<bool> ended;
    QMetaObject::invokeMethod(
        QCoreApplication::instance(), [ended] { ended.completeOnce(true); }, Qt::QueuedConnection);
    co_await ended;
}

Task<Pictures::Bytes> Pictures::load(PictureSource source)
{
    std::shared_ptr<void> place = co_await m_reads.take();
    if (!isWanted(source))
        co_return std::nullopt;
    if (Bytes stored = co_await m_store->read(source.key()))
        co_return stored;
    place.reset();
    place = co_await m_downloads.take();
    co_await endOfThisEvent();
    co_return co_await download(source);
}

Task<Pictures::Bytes> Pictures::download(PictureSource source)
{
    const QUrl url(source.address);
    if (!isWebAddress(url))
        co_return QByteArray();
    if (!isWanted(source))
        co_return std::nullopt;
    const std::stop_token stop = demand(source)->stop.get_token();
    const auto reply = co_await m_transport->send(
        {.method = "GET", .url = url, .followsRedirects = !source.isAvatar, .stop = stop});
    if (!reply || reply->status >= 500)
        co_return std::nullopt;
    const bool isThere = reply->status == 200;
    // A later version may have one again.
    const bool isGone = reply->status == 404 && source.version != 0;
    if (isThere || isGone)
        std::ignore = m_store->write(source.key(), isThere ? reply->body : QByteArray());
    co_return isThere ? reply->body : QByteArray();
}

Task<std::optional<QSize>> Pictures::fetch(PictureSource source)
{
    const auto waiting = demand(source);
    const Bytes found = co_await bytes(source);
    if (!found)
        co_return std::nullopt;
    co_return co_await runInBackground(
        [picture = *found] { return picture_decoder::sizeOf(picture); }, m_room.threads.get());
}

Task<std::shared_ptr<MovingPicture>> Pictures::movingPicture(PictureSource source, PictureForm form)
{
    const auto waiting = demand(source);
    const Bytes found = co_await bytes(source);
    if (!found || found->isEmpty())
        co_return nullptr;
    co_return co_await MovingPicture::begin(*found, form, m_room);
}
