#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/presentation/active_room.h"
#include "feature/calls/presentation/screen/participant_track.h"

struct OngoingCallState {
    Q_GADGET
    QML_VALUE_TYPE(ongoingCallState)
    Q_PROPERTY(bool isActive MEMBER isActive)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)
    Q_PROPERTY(QDateTime startedAt MEMBER startedAt)
    Q_PROPERTY(QString screenLocation READ screenLocation)

public:
    bool isActive = false;
    // These keep their values after the call.
    Interlocutor interlocutor = {};
    QDateTime startedAt = {}; // in the server's time

    // The route of the call screen.
    QString screenLocation() const;

    bool operator==(const OngoingCallState&) const = default;
};

// The call that the user is in.
class OngoingCallBannerCubit : public StateHolder<OngoingCallState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(OngoingCallState state READ state NOTIFY stateChanged)

public:
    explicit OngoingCallBannerCubit(QObject* parent = nullptr);

    Q_INVOKABLE void leaveMeeting() { m_meetings->leaveMeeting(); }

private:
    std::shared_ptr<MeetingService> m_meetings;
    Subscription m_activeMeeting;
};

// Emits a signal whenever the user has joined a call.
class MeetingNavigationCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit MeetingNavigationCubit(QObject* parent = nullptr);

Q_SIGNALS:
    void meetingOpened(const QString& screenLocation);

private:
    Subscription m_activeMeeting;
};

// The first participants of the call, and the number of further participants.
class CallTilesCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int hiddenCount READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* tiles READ tiles CONSTANT)

public:
    explicit CallTilesCubit(QObject* parent = nullptr);

    QAbstractItemModel* tiles() { return &m_tiles; }

private:
    void reload(const CallPeople& room);

    ParticipantTracksModel m_tiles;
    ActiveRoom m_room;
};
