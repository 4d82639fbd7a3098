#include "feature/attachments/domain/link_previews.h"

#include <QUrl>

#include <algorithm>

using Kind = PeekState::Kind;

// More than anybody looks at in one sitting; each takes about a kilobyte.
static constexpr qsizetype mostKnown = 10'000;

Task<ApiResult<Peek>> GetPeekUseCase::operator()(this GetPeekUseCase self, QString link)
{
    const auto peeks = co_await self.service->getPeeks(link);
    if (!peeks)
        co_return peeks.error();
    if (peeks->isEmpty())
        co_return UnknownFailure();
    const auto exact = std::ranges::find(*peeks, link, &Peek::link);
    co_return exact == peeks->end() ? peeks->first() : *exact;
}

LinkPreviews::LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures)
    : m_getPeek(std::move(getPeek))
    , m_pictures(std::move(pictures))
    , m_known(mostKnown)
{
}

PeekState LinkPreviews::known(const MessageAttachment& attachment) const
{
    const PeekState* state = m_known.object(attachment.content);
    return state ? *state : PeekState();
}

Task<PeekState> LinkPreviews::load(MessageAttachment attachment)
{
    const QString link = attachment.content;
    if (const PeekState* state = m_known.object(link))
        co_return *state;
    co_return co_await m_loading.ask(link, [=, this] { return fetchAndKeep(attachment); });
}

Task<PeekState> LinkPreviews::fetchAndKeep(MessageAttachment attachment)
{
    const PeekState state = co_await fetch(attachment);
    if (state.kind != Kind::lost)
        m_known.insert(attachment.content, new PeekState(state));
    co_return state;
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

Task<PeekState> LinkPreviews::fetch(MessageAttachment attachment)
{
    const auto peek = co_await m_getPeek(attachment.content);
    if (!peek) {
        const bool isLost = peek.error().as<NoReplyFailure>();
        co_return substituteFor(attachment, isLost ? Kind::lost : Kind::fallback);
    }

    PeekState state{Kind::loaded, *peek, {}};
    if (peek->type == PeekType::file)
        co_return state;
    if (!peek->imageUrl.isEmpty()) {
        const auto size = co_await m_pictures->fetch({peek->imageUrl});
        if (!size)
            state.kind = Kind::lost;
        state.pictureSize = size.value_or(QSize());
    }
    if (state.pictureSize.isEmpty()) {
        state.peek.imageUrl.clear();
        state.peek.previewUrl.clear();
        if (peek->type == PeekType::image && state.kind == Kind::loaded)
            state.kind = Kind::fallback;
    }
    co_return state;
}
