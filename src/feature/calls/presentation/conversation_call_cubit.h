#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/domain/meeting_service.h"

#include <QtQml/qqmlregistration.h>

enum class ConversationCall : std::uint8_t {
    noCall,
    ownCallPending, // begun by this client, which is not in it
    inThisCall,
    callAvailable,
};

// Whether there is a call with one person or group, and the user in it.
class ConversationCallCubit : public StateHolder<ConversationCall> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isInThisCall READ isInThisCall NOTIFY stateChanged)
    Q_PROPERTY(bool isCallAvailable READ isCallAvailable NOTIFY stateChanged)
    Q_PROPERTY(bool isStartOffered READ isStartOffered NOTIFY stateChanged)

public:
    explicit ConversationCallCubit(QObject* parent = nullptr);

    bool isInThisCall() const { return state() == ConversationCall::inThisCall; }
    bool isCallAvailable() const { return state() == ConversationCall::callAvailable; }
    // Bots and people who are no contacts can't be called.
    bool isStartOffered() const { return m_canBeCalled && !isInThisCall() && !isCallAvailable(); }

    Q_INVOKABLE void watchConversationCall(const Interlocutor& interlocutor);

private:
    void update();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingService> m_meetings;
    Interlocutor m_interlocutor;
    bool m_canBeCalled = false;
    Subscription m_contact;
    Subscription m_knownMeetings;
    Subscription m_activeMeeting;
};
