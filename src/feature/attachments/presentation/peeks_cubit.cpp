#include "feature/attachments/presentation/peeks_cubit.h"

#include "core/di/service_container.h"

#include <algorithm>

using namespace std::chrono_literals;
using Kind = PeekState::Kind;

// Each has its price: the links after these stay text.
static constexpr qsizetype mostPreviews = 50;

// Rows that only pass by ask for nothing.
static constexpr auto firstLook = 80ms;

static constexpr auto patience = 1s;
static constexpr auto untilNextAttempt = 30s;

PeeksCubit::PeeksCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_previews(services().resolve<LinkPreviews>())
    , m_clock(services().resolve<Clock>())
{
}

void PeeksCubit::requestPeeks(
    const QString& text, const QList<MessageAttachment>& all, bool isTextShown)
{
    const QList<MessageAttachment> attachments = all.first(std::min(all.size(), mostPreviews));
    if (text == m_text && attachments == m_attachments)
        return;
    m_isLate = isTextShown;
    m_text = text;
    m_attachments = attachments;
    m_states.clear();
    m_nextLoad = {};
    m_lateness = {};
    bool isComplete = true;
    for (const MessageAttachment& attachment : attachments) {
        const PeekState known = m_previews->known(attachment);
        isComplete &= known.kind != Kind::loading;
        m_states.insert(attachment.content, known);
    }
    if (!isComplete) {
        m_nextLoad = m_clock->after(firstLook, [this] { loadMissing(); });
        m_lateness = m_clock->after(patience, [this] {
            m_isLate = true;
            show();
        });
    }
    show();
}

void PeeksCubit::loadMissing()
{
    for (const MessageAttachment& attachment : m_attachments) {
        const Kind kind = m_states.value(attachment.content).kind;
        if (kind != Kind::loading && kind != Kind::lost)
            continue;
        deliver(m_previews->load(attachment), this,
            [this, link = attachment.content](const PeekState& loaded) {
                if (!m_states.contains(link))
                    return; // another message is shown by now
                m_states[link] = loaded;
                if (loaded.kind == Kind::lost)
                    m_nextLoad = m_clock->after(untilNextAttempt, [this] { loadMissing(); });
                show();
            });
    }
}

void PeeksCubit::show()
{
    emit(arrangePreviews(m_text, m_attachments, m_states, m_isLate));
}
