#pragma once

#include "core/async/clock.h"
#include "feature/calls/domain/call_signal.h"

#include <QSet>

#include <map>

// The running calls with the signed-in user, according to the server's signals.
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
    const Stream<KnownMeeting> incoming = m_incoming; // calls that must ring
    const Stream<QString> answered = m_answered; // IDs of calls answered on any device of the user

    void apply(const CallSignal& signal);

    // After a login the server repeats the signals of running calls. endComparison() forgets the
    // calls that it hasn't repeated since beginComparison().
    void beginComparison();
    void endComparison();

    void add(const KnownMeeting& meeting) const;

    // Removes a meeting that has ended. Also removes older calls from the same person: they have
    // ended, too, but the signals got lost.
    void forget(const QString& meetingId) const;

    std::optional<KnownMeeting> find(const QString& meetingId) const;
    std::optional<KnownMeeting> newestWith(const Interlocutor& interlocutor) const;
    std::optional<KnownMeeting> newestFrom(const Interlocutor& caller) const;

private:
    template <class Condition>
    std::optional<KnownMeeting> newest(const Condition& isWanted) const;

    std::shared_ptr<Clock> m_clock;
    std::map<QString, Subscription> m_ringTimers; // by meeting ID
    QSet<QString> m_unconfirmed; // IDs that the server hasn't repeated yet
};
