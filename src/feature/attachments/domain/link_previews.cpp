/*
 * Loads a preview in two stages, first the description from the service and then the picture, and
 * passes each state to a listener. follow() creates a Follower that its Subscription holds, while
 * the steps that wait have only weak pointers to it, so they stop once the subscription is gone.
 * load() passes a reply on to loadPicture(), and both report through publish(), which caches the
 * results and marks failed links. These marks and the cache decide whether a later follow() sends
 * a request.
 */
#include "feature/attachments/domain/link_previews.h"

#include <QUrl>

#include <algorithm>

using namespace std::chrono_literals;
using Kind = PeekState::Kind;

// Number of cached states. Each takes about a kilobyte.
static constexpr qsizetype maxKnown = 10'000;

static constexpr auto retryDelay = 30s;

Task<ApiResult<Peek>> GetPeekUseCase::operator()(
    this GetPeekUseCase self, QString link, PeekAge age)
{
    const auto peeks = co_await self.service->getPeeks(link, age);
    if (!peeks)
        co_return peeks.error();
    // An empty list becomes a failure, so that load() publishes a fallback for a link that the
    // service doesn't know.
    if (peeks->isEmpty())
        co_return UnknownFailure();
    const auto exact = std::ranges::find(*peeks, link, &Peek::link);
    co_return exact == peeks->end() ? peeks->first() : *exact;
}

struct LinkPreviews::Follower {
    // Keeps LinkPreviews alive, because the callbacks in `next` use a plain `this`. As the first
    // member, it is released last, after `next`.
    std::shared_ptr<KeptAlive> previews;
    MessageAttachment attachment;
    Listener listener;
    Subscription next = {}; // the picture's subscription or the retry timer
};

// Opening another chat or profile clears only the marks. The cached fallbacks stay available
// through cached(), but needsLoading() is true for them again.
LinkPreviews::LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures,
    std::shared_ptr<Clock> clock, const std::shared_ptr<OpenInterlocutorHolder>& open)
    : m_getPeek(std::move(getPeek))
    , m_pictures(std::move(pictures))
    , m_clock(std::move(clock))
    , m_cache(maxKnown)
    , m_opened(
          open->chatOrProfile.subscribe([this](const auto& /*chat*/) { m_failedLinks.clear(); }))
{
}

PeekState LinkPreviews::cached(const MessageAttachment& attachment) const
{
    const PeekState* state = m_cache.object(attachment.content);
    return state ? *state : PeekState();
}

bool LinkPreviews::needsLoading(const MessageAttachment& attachment) const
{
    return cached(attachment).kind != Kind::loaded && !m_failedLinks.contains(attachment.content);
}

Subscription LinkPreviews::follow(const MessageAttachment& attachment, const Listener& listener)
{
    // Here the listener is called before follow() returns, and the empty subscription has nothing
    // to stop.
    if (!needsLoading(attachment)) {
        listener(cached(attachment));
        return {};
    }
    const auto follower
        = std::make_shared<Follower>(Follower{shared_from_this(), attachment, listener});
    std::ignore = load(follower);
    return Subscription(follower);
}

static PeekState substituteFor(const MessageAttachment& attachment, Kind kind)
{
    return {kind,
        {.link = attachment.content,
            .host = QUrl(attachment.content).host(),
            .type = attachment.kind,
            .fileName = attachment.content},
        {}};
}

Task<> LinkPreviews::load(std::weak_ptr<Follower> waiting)
{
    // The follower must still exist at this point: follow() holds it, and the retry timer belongs
    // to it. The attachment is copied because the follower may be gone after the wait.
    const MessageAttachment attachment = waiting.lock()->attachment;
    const QString link = attachment.content;
    // If a state is cached here, an earlier attempt has failed. A stored reply may have caused
    // that, so a new one is requested.
    const PeekAge age = m_cache.contains(link) ? PeekAge::now : PeekAge::any;
    const auto peek = co_await m_requests.ask(link, [=, this] { return m_getPeek(link, age); });
    // Without the follower, nothing here keeps `this` alive, so no member may be used before this
    // check.
    const auto follower = waiting.lock();
    if (!follower)
        co_return;
    if (peek)
        co_return loadPicture(follower, *peek);
    if (!peek.error().as<NoReplyFailure>())
        co_return publish(*follower, substituteFor(attachment, Kind::fallback));
    follower->next = m_clock->after(retryDelay, [this, waiting] { std::ignore = load(waiting); });
    // A fallback from an earlier attempt stays in place while the service is silent. `lost` is
    // published only if there is nothing better.
    if (!m_cache.contains(link))
        publish(*follower, substituteFor(attachment, Kind::lost));
}

void LinkPreviews::loadPicture(const std::shared_ptr<Follower>& follower, const Peek& peek)
{
    // An image without a URL counts as a missing picture and ends as a fallback. A link without
    // one is simply loaded, with an empty picture size.
    const bool hasPicture
        = peek.type == PeekType::image || (peek.type != PeekType::file && !peek.imageUrl.isEmpty());
    PeekState withoutPicture{Kind::described, peek, {}};
    withoutPicture.peek.imageUrl.clear();
    withoutPicture.peek.previewUrl.clear();
    // Holds the follower weakly, because the follower's own subscription keeps this function. A
    // shared pointer would form a cycle, and neither would be freed.
    const auto finish = [=, this, waiting = std::weak_ptr(follower)](QSize size) {
        const auto receiver = waiting.lock();
        if (!receiver)
            return;
        const bool isMissing = hasPicture && size.isEmpty();
        const Peek& shown = size.isEmpty() ? withoutPicture.peek : peek;
        publish(*receiver, {isMissing ? Kind::fallback : Kind::loaded, shown, size});
    };
    if (peek.imageUrl.isEmpty() || peek.type == PeekType::file)
        return finish({});
    // Until the picture arrives, cached() then returns `loading`, and another load() accepts a
    // stored reply again.
    m_cache.remove(follower->attachment.content); // an earlier failure
    publish(*follower, withoutPicture);
    follower->next = m_pictures->follow({peek.imageUrl}, {}, [=](const ShownPicture& picture) {
        if (!picture.mayLoadLater)
            finish(picture.size);
    });
}

void LinkPreviews::publish(const Follower& follower, const PeekState& state)
{
    const QString& link = follower.attachment.content;
    // The other kinds are temporary and aren't cached. The cache owns the new object and counts
    // each as 1, so maxKnown is a number of entries.
    if (state.kind == Kind::loaded || state.kind == Kind::fallback)
        m_cache.insert(link, new PeekState(state));
    if (state.kind == Kind::fallback)
        m_failedLinks.insert(link);
    // The listener comes last, so that cached() already returns a final state when it is called.
    follower.listener(state);
}
