#pragma once

#include "core/async/clock.h"
#include "feature/calls/domain/call_signal.h"

#include <QSet>

#include <map>

// The calls with the signed-in user that are under way, as the server tells of them.
class KnownMeetings {
    ValuePublisher<QList<KnownMeeting>> m_all{{}};
    StreamPublisher<KnownMeeting> m_incoming;
    StreamPublisher<QString> m_answered;

public:
    explicit KnownMeetings(std::shared_ptr<Clock> clock)
        : m_clock(std::move(clock))
    {
    }

    const ValueStream<QList<KnownMeeting>> all = m_all; // the newest is last
    const Stream<KnownMeeting> incoming = m_incoming; // somebody calls
    const Stream<QString> answered = m_answered; // on one of the user's devices; the meeting's id

    void apply(const CallSignal& signal);

    // After a login the server names the calls that go on. The others have ended meanwhile.
    void beginComparison();
    void endComparison();

    void add(const KnownMeeting& meeting) const;

    // With a person's meeting that is over, their older ones are too: the news of their end got
    // lost.
    void forget(const QString& meetingId) const;

    std::optional<KnownMeeting> find(const QString& meetingId) const;
    std::optional<KnownMeeting> newestWith(const Interlocutor& interlocutor) const;
    std::optional<KnownMeeting> newestFrom(const Interlocutor& caller) const;

private:
    template <class Condition>
    std::optional<KnownMeeting> newest(const Condition& isWanted) const;

    std::shared_ptr<Clock> m_clock;
    std::map<QString, Subscription> m_unannounced; // by their ids
    QSet<QString> m_doubted; // the server hasn't named them yet
};
