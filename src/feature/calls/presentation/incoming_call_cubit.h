/*
 * Offers the incoming call to QML as one state value and passes the user's answers to
 * IncomingCalls. The answers don't change the state here; it follows from what the subscribed
 * streams report.
 */
#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/domain/incoming_calls.h"

#include <QtQml/qqmlregistration.h>

struct IncomingCallState {
    Q_GADGET
    QML_VALUE_TYPE(incomingCallState)
    Q_PROPERTY(bool isShown MEMBER isShown)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)
    Q_PROPERTY(QStringList callers MEMBER callers)
    Q_PROPERTY(bool isInOtherCall MEMBER isInOtherCall)
    Q_PROPERTY(bool isJoining MEMBER isJoining)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)

public:
    bool isShown = false;
    Interlocutor interlocutor = {};
    QStringList callers = {}; // numbers of the caller, or of the group's members
    bool isInOtherCall = false;
    bool isJoining = false;
    // True for a call that couldn't be joined and also for a missed one.
    bool hasFailed = false;

    bool operator==(const IncomingCallState&) const = default;
};

// The incoming call that is shown, and the user's answer to it.
class IncomingCallCubit : public StateHolder<IncomingCallState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(IncomingCallState state READ state NOTIFY stateChanged)

public:
    explicit IncomingCallCubit(QObject* parent = nullptr);

    // The result is dropped on purpose, since show() learns of joining and failure from the state
    // of the call.
    Q_INVOKABLE void acceptIncomingCall() { std::ignore = m_calls->join(); }
    Q_INVOKABLE void declineIncomingCall() { m_calls->decline(); }
    Q_INVOKABLE void closeIncomingCall() { m_calls->close(); }

private:
    void show(const std::optional<IncomingCall>& call);

    // Declared before the subscriptions, so it is destroyed after them.
    std::shared_ptr<IncomingCalls> m_calls;
    Subscription m_shown;
    Subscription m_members;
    Subscription m_activeMeeting;
};
