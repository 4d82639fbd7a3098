/*
 * Collects the previews of a message and arranges them with its text. requestPeeks() first shows
 * what is cached, then setShown() starts a short wait before loadMissing() follows the links that
 * still need loading. Each result goes into m_states, and show() arranges everything again.
 */
#include "feature/attachments/presentation/peeks_cubit.h"

#include "core/di/service_container.h"

#include <algorithm>

using namespace std::chrono_literals;
using Kind = PeekState::Kind;

// Each preview costs requests and memory. Further links are shown only as text.
static constexpr qsizetype maxPreviews = 50;

// Rows that the user only scrolls past load nothing.
static constexpr auto visibleTime = 80ms;

// Previews that are still loading after this time are arranged with m_isLate set.
static constexpr auto loaderDelay = 1s;

PeeksCubit::PeeksCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_previews(services().resolve<LinkPreviews>())
    , m_clock(services().resolve<Clock>())
{
}

void PeeksCubit::requestPeeks(
    const QString& text, const QList<MessageAttachment>& all, bool isTextShown)
{
    const QList<MessageAttachment> attachments = all.first(std::min(all.size(), maxPreviews));
    // The same content again must not restart the loads and timers.
    if (text == m_text && attachments == m_attachments)
        return;
    m_isLate = isTextShown;
    m_text = text;
    m_attachments = attachments;
    m_states.clear();
    m_lateTimer = {};
    bool isComplete = true;
    for (const MessageAttachment& attachment : attachments) {
        const PeekState cached = m_previews->cached(attachment);
        // A cached fallback counts as complete here, although loadMissing() may still retry it.
        isComplete &= cached.kind != Kind::loading;
        m_states.insert(attachment.content, cached);
    }
    if (!isComplete) {
        m_lateTimer = m_clock->after(loaderDelay, [this] {
            m_isLate = true;
            show();
        });
    }
    show();
    setShown(true);
}

void PeeksCubit::setShown(bool isShown)
{
    // Dropping the subscriptions ends the running loads. Showing the message again also begins
    // with this, so the wait of 80 ms starts over.
    m_loads.clear();
    m_loadTimer = {};
    if (isShown && !m_attachments.isEmpty())
        m_loadTimer = m_clock->after(visibleTime, [this] { loadMissing(); });
}

void PeeksCubit::loadMissing()
{
    for (const MessageAttachment& attachment : m_attachments) {
        const QString link = attachment.content;
        const Kind kind = m_states.value(link).kind;
        if (kind == Kind::loaded
            || (kind == Kind::fallback && !m_previews->needsLoading(attachment)))
            continue;
        m_isLate |= kind == Kind::fallback; // keeps the failed preview visible during the retry
        m_loads[link] = m_previews->follow(attachment, [this, link](const PeekState& state) {
            m_states[link] = state;
            show();
        });
    }
}

void PeeksCubit::show()
{
    emit(arrangePreviews(m_text, m_attachments, m_states, m_isLate));
}
