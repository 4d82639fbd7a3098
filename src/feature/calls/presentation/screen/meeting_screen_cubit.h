#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/domain/call_grid.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/presentation/screen/participant_track.h"

struct MeetingGridState {
    Q_GADGET
    QML_VALUE_TYPE(meetingGridState)
    Q_PROPERTY(bool isOver MEMBER isOver)
    Q_PROPERTY(QString names MEMBER names)
    Q_PROPERTY(int peopleCount MEMBER peopleCount)
    Q_PROPERTY(int page MEMBER page)
    Q_PROPERTY(int pageCount MEMBER pageCount)
    Q_PROPERTY(int columns READ columns)
    Q_PROPERTY(int rows READ rows)
    Q_PROPERTY(double tileAspectRatio READ tileAspectRatio)
    Q_PROPERTY(bool showsScreen READ showsScreen)
    Q_PROPERTY(bool isPinned READ isPinned)

public:
    enum class Pin : std::uint8_t { none, person, screen };

    bool isOver = false;
    QString names = {}; // of the first participants
    int peopleCount = 0;
    int page = 1;
    int pageCount = 1;
    GridShape shape = {};
    bool hasScreens = false;
    Pin pin = Pin::none;

    int columns() const { return shape.columns; }
    int rows() const { return shape.rows; }
    double tileAspectRatio() const { return shape.tileAspectRatio; }
    bool isPinned() const { return pin != Pin::none; }
    bool showsScreen() const { return isPinned() ? pin == Pin::screen : hasScreens && page == 1; }

    void unpin()
    {
        pin = Pin::none;
        page = 1;
    }

    bool operator==(const MeetingGridState&) const = default;
};

// The name of a participant in the header of a group's call.
QString shortCallName(const QString& name);

// The participants on the current page of the call screen, or the pinned participant.
class MeetingScreenCubit : public StateHolder<MeetingGridState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(MeetingGridState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* tiles READ tiles CONSTANT)

public:
    explicit MeetingScreenCubit(QObject* parent = nullptr);

    QAbstractItemModel* tiles() { return &m_tiles; }

    // Shows only this participant or screen. If a tile is pinned already, unpins it instead.
    Q_INVOKABLE void pin(const ParticipantTrack& tile);
    Q_INVOKABLE void nextPage() { turnTo(state().page + 1); }
    Q_INVOKABLE void previousPage() { turnTo(state().page - 1); }

private:
    void follow(const std::optional<ActiveMeeting>& active);
    void turnTo(int page);
    void show(MeetingGridState next);
    const CallParticipant* pinned(
        const MeetingGridState& next, const OrderedParticipants& ordered) const;
    std::vector<const CallParticipant*> tilesOf(
        const MeetingGridState& next, const OrderedParticipants& ordered) const;

    ParticipantTracksModel m_tiles;
    std::optional<Interlocutor> m_interlocutor;
    CallPeople m_people;
    QString m_pinnedNumber; // not the sid, which changes after a lost connection
    Subscription m_peopleChanges;
    Subscription m_activeMeeting;
};
