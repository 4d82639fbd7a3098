/*
 * Supplies the base class with the people of the active meeting and tells the view when there is
 * no meeting any more.
 */
#pragma once

#include "feature/calls/domain/meeting_service.h"
#include "feature/participants/presentation/participants_cubit.h"

// The participants of the user's call.
class CallParticipantsCubit : public ParticipantsCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit CallParticipantsCubit(QObject* parent = nullptr);

Q_SIGNALS:
    // Arrives through the event loop, not during the change of the meeting.
    void callEnded();

private:
    void follow(const std::shared_ptr<CallRoom>& room);

    // Belongs to the current room and is replaced by follow().
    Subscription m_people;
    Subscription m_meeting;
};
