#include "feature/calls/infrastructure/media/speakers.h"

#include <algorithm>
#include <chrono>

using namespace std::chrono_literals;

static constexpr std::chrono::milliseconds timeout = 1200ms;

Speakers::Speakers()
{
    m_silenceTimer.setSingleShot(true);
    connect(&m_silenceTimer, &QTimer::timeout, this, &Speakers::removeSilent);
}

void Speakers::setLoudest(const QStringList& loudestLast)
{
    int loudness = 0;
    for (const QString& speaker : loudestLast)
        m_speakers[speaker] = {++loudness, QDeadlineTimer(timeout)};
    removeSilent();
}

void Speakers::removeSilent()
{
    std::chrono::milliseconds next = timeout;
    m_speakers.removeIf([&](QHash<QString, Speaker>::iterator speaker) {
        next = std::min(next, std::chrono::milliseconds(speaker->end.remainingTime()));
        return speaker->end.hasExpired();
    });
    if (!m_speakers.empty())
        m_silenceTimer.start(next + 1ms);
    Q_EMIT changed();
}
