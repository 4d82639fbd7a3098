/*
 * Describes the active call to QML in two ways: a small state value for the call itself and a list
 * model for the tiles. Both are fed by subscriptions, and the tiles can change without a change of
 * the state.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/calls/domain/meeting_service.h"

#include <QtQml/qqmlregistration.h>

// Somebody in the call, as the page shows them.
struct CallTile {
    Q_GADGET
    QML_VALUE_TYPE(callTile)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString pictureTrack MEMBER pictureTrack)
    Q_PROPERTY(bool isMicrophoneOn MEMBER isMicrophoneOn)
    Q_PROPERTY(bool isSpeaking MEMBER isSpeaking)

public:
    QString number;
    QString name;
    QString pictureTrack; // empty: the avatar shows
    bool isMicrophoneOn = false;
    bool isSpeaking = false;

    bool operator==(const CallTile&) const = default;
};

// The number is the key of a tile, so the other fields can change while it remains the same tile.
class CallTilesModel : public KeyedListModel<CallTile, &CallTile::number> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct MeetingState {
    Q_GADGET
    QML_VALUE_TYPE(meetingState)
    Q_PROPERTY(bool isActive MEMBER isActive)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)

public:
    bool isActive = false;
    Interlocutor interlocutor = {}; // with whom the call is, or was

    bool operator==(const MeetingState&) const = default;
};

// The active call and who is in it.
class MeetingCubit : public StateHolder<MeetingState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(MeetingState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* people READ people CONSTANT)

public:
    explicit MeetingCubit(QObject* parent = nullptr);

    // The model is one object for the whole life of the cubit, so the property can be constant.
    QAbstractItemModel* people() { return &m_tiles; }

    Q_INVOKABLE void leaveMeeting() { m_meetings->leaveMeeting(); }

private:
    void follow(const std::optional<ActiveMeeting>& active);
    void show(const CallPeople& people);

    // Comes before m_activeMeeting because the constructor subscribes through it.
    std::shared_ptr<MeetingService> m_meetings;
    CallTilesModel m_tiles;
    Subscription m_people;
    // Stays last: its callback uses the members above, so it must be created after them and
    // destroyed before them.
    Subscription m_activeMeeting;
};
