#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/domain/meeting_service.h"

#include <QtQml/qqmlregistration.h>

// The state is true while a call is being started or joined.
class CallEntryCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

Q_SIGNALS:
    void failed();

protected:
    explicit CallEntryCubit(QObject* parent);

    void follow(Task<ApiResult<>> entry);

    std::shared_ptr<MeetingService> m_meetings;
};

// Starts and leaves calls for the composer's call button.
class ChatCallCubit : public CallEntryCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ChatCallCubit(QObject* parent = nullptr)
        : CallEntryCubit(parent)
    {
    }

    Q_INVOKABLE void startMeetingFromAction(const Interlocutor& interlocutor)
    {
        if (!state())
            follow(m_meetings->startMeeting(interlocutor));
    }

    Q_INVOKABLE void leaveMeeting() { m_meetings->leaveMeeting(); }
};

// Joins the running call of a chat when the user clicks CallInProgressBanner.
class StartCallCubit : public CallEntryCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit StartCallCubit(QObject* parent = nullptr)
        : CallEntryCubit(parent)
    {
    }

    Q_INVOKABLE void joinCallFromBanner(const Interlocutor& interlocutor)
    {
        if (!state())
            follow(m_meetings->joinMeeting(interlocutor));
    }
};
