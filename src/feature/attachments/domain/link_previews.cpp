#include "feature/attachments/domain/link_previews.h"

#include <QUrl>

#include <algorithm>

using namespace std::chrono_literals;
using Kind = PeekState::Kind;

// More than anybody looks at in one sitting; each takes about a kilobyte.
static constexpr qsizetype mostKnown = 10'000;

static constexpr auto untilNextAttempt = 30s;

Task<ApiResult<Peek>> GetPeekUseCase::operator()(
    this GetPeekUseCase self, QString link, PeekAge age)
{
    const auto peeks = co_await self.service->getPeeks(link, age);
    if (!peeks)
        co_return peeks.error();
    if (peeks->isEmpty())
        co_return UnknownFailure();
    const auto exact = std::ranges::find(*peeks, link, &Peek::link);
    co_return exact == peeks->end() ? peeks->first() : *exact;
}

struct LinkPreviews::Follower {
    std::shared_ptr<KeptAlive> previews;
    MessageAttachment attachment;
    Listener listener;
    Subscription next = {}; // the picture, or the next attempt
};

LinkPreviews::LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures,
    std::shared_ptr<Clock> clock, const std::shared_ptr<OpenInterlocutorHolder>& open)
    : m_getPeek(std::move(getPeek))
    , m_pictures(std::move(pictures))
    , m_clock(std::move(clock))
    , m_known(mostKnown)
    , m_opened(open->chatOrProfile.subscribe([this](const auto& /*chat*/) { m_given.clear(); }))
{
}

PeekState LinkPreviews::known(const MessageAttachment& attachment) const
{
    const PeekState* state = m_known.object(attachment.content);
    return state ? *state : PeekState();
}

bool LinkPreviews::isOpen(const MessageAttachment& attachment) const
{
    return known(attachment).kind != Kind::loaded && !m_given.contains(attachment.content);
}

Subscription LinkPreviews::follow(const MessageAttachment& attachment, const Listener& listener)
{
    if (!isOpen(attachment)) {
        listener(known(attachment));
        return {};
    }
    const auto follower
        = std::make_shared<Follower>(Follower{shared_from_this(), attachment, listener});
    std::ignore = ask(follower);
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

Task<> LinkPreviews::ask(std::weak_ptr<Follower> waiting)
{
    const MessageAttachment attachment = waiting.lock()->attachment;
    const QString link = attachment.content;
    // What led to nothing may be out of date.
    const PeekAge age = m_known.contains(link) ? PeekAge::now : PeekAge::any;
    const auto peek = co_await m_loading.ask(link, [=, this] { return m_getPeek(link, age); });
    const auto follower = waiting.lock();
    if (!follower)
        co_return;
    if (peek)
        co_return awaitPicture(follower, *peek);
    if (!peek.error().as<NoReplyFailure>())
        co_return tell(*follower, substituteFor(attachment, Kind::fallback));
    follower->next
        = m_clock->after(untilNextAttempt, [this, waiting] { std::ignore = ask(waiting); });
    if (!m_known.contains(link))
        tell(*follower, substituteFor(attachment, Kind::lost));
}

void LinkPreviews::awaitPicture(const std::shared_ptr<Follower>& follower, const Peek& peek)
{
    const bool hasPicture
        = peek.type == PeekType::image || (peek.type != PeekType::file && !peek.imageUrl.isEmpty());
    PeekState bare{Kind::described, peek, {}};
    bare.peek.imageUrl.clear();
    bare.peek.previewUrl.clear();
    const auto takePicture = [=, this, waiting = std::weak_ptr(follower)](QSize size) {
        const auto receiver = waiting.lock();
        if (!receiver)
            return;
        const bool isMissing = hasPicture && size.isEmpty();
        const Peek& known = size.isEmpty() ? bare.peek : peek;
        tell(*receiver, {isMissing ? Kind::fallback : Kind::loaded, known, size});
    };
    if (peek.imageUrl.isEmpty() || peek.type == PeekType::file)
        return takePicture({});
    m_known.remove(follower->attachment.content); // what nobody knew before
    tell(*follower, bare);
    follower->next = m_pictures->follow({peek.imageUrl}, {}, [=](const ShownPicture& picture) {
        if (!picture.mayLoadLater)
            takePicture(picture.size);
    });
}

void LinkPreviews::tell(const Follower& follower, const PeekState& state)
{
    const QString& link = follower.attachment.content;
    if (state.kind == Kind::loaded || state.kind == Kind::fallback)
        m_known.insert(link, new PeekState(state));
    if (state.kind == Kind::fallback)
        m_given.insert(link);
    follower.listener(state);
}
