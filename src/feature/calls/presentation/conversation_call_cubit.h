#pragma once

#include "core/state/state_holder.h"
#include "feature/conversations/domain/conversation_calls.h"

#include <QtQml/qqmlregistration.h>

// Whether there is a call with a person or group, and whether the user is in it.
class ConversationCallCubit : public StateHolder<ConversationCall> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isInThisCall READ isInThisCall NOTIFY stateChanged)
    Q_PROPERTY(bool isCallAvailable READ isCallAvailable NOTIFY stateChanged)
    Q_PROPERTY(bool canBeCalled READ canBeCalled NOTIFY stateChanged)
    Q_PROPERTY(bool isStartOffered READ isStartOffered NOTIFY stateChanged)

public:
    explicit ConversationCallCubit(QObject* parent = nullptr);

    bool isInThisCall() const { return state() == ConversationCall::inThisCall; }
    bool isCallAvailable() const { return state() == ConversationCall::callAvailable; }
    // False for bots and for people who aren't contacts.
    bool canBeCalled() const { return m_canBeCalled; }
    bool isStartOffered() const { return m_canBeCalled && !isInThisCall() && !isCallAvailable(); }

    Q_INVOKABLE void watchConversationCall(const Interlocutor& interlocutor);

private:
    bool m_canBeCalled = false;
    Subscription m_contact;
    Subscription m_calls;
};
