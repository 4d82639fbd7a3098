#pragma once

#include "core/state/state_holder.h"
#include "feature/calls/presentation/active_room.h"
#include "feature/calls/presentation/screen/participant_track.h"

struct SharedScreens {
    Q_GADGET
    QML_VALUE_TYPE(sharedScreens)
    Q_PROPERTY(int count MEMBER count)
    Q_PROPERTY(ParticipantTrack current MEMBER current)

public:
    int count = 0;
    ParticipantTrack current = {}; // the screen that is shown

    bool operator==(const SharedScreens&) const = default;
};

// The shared screen that the call screen shows. It doesn't change when other participants begin or
// stop sharing.
class ScreenShareBannerCubit : public StateHolder<SharedScreens> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SharedScreens state READ state NOTIFY stateChanged)

public:
    explicit ScreenShareBannerCubit(QObject* parent = nullptr);

    // Shows the screen of the participant with this number. If they share none, shows the screen
    // that has been shared longest.
    Q_INVOKABLE void selectSharedScreen(const QString& number);
    Q_INVOKABLE void stopScreenSharing();

private:
    void setSharedScreens(std::vector<ParticipantTrack> screens);

    std::vector<ParticipantTrack> m_screens; // oldest first
    ActiveRoom m_room;
};

struct ScreenPinState {
    Q_GADGET
    QML_VALUE_TYPE(screenPinState)
    Q_PROPERTY(int count MEMBER count)
    Q_PROPERTY(bool isOver MEMBER isOver)
    Q_PROPERTY(QString selected MEMBER selected)

public:
    int count = 0;
    bool isOver = false; // no screen is shared any more
    QString selected = {}; // number of the participant; empty: none

    bool operator==(const ScreenPinState&) const = default;
};

// Lets the user choose one of the shared screens.
class ScreenPinCubit : public StateHolder<ScreenPinState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ScreenPinState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* screens READ screens CONSTANT)

public:
    explicit ScreenPinCubit(QObject* parent = nullptr);

    QAbstractItemModel* screens() { return &m_screens; }

    // `preselected` is a participant's number. Their screen is the first in the list.
    Q_INVOKABLE void start(const QString& preselected);
    Q_INVOKABLE void select(const QString& number);

private:
    void load(std::vector<ParticipantTrack> screens);

    QString m_preselected;
    ParticipantTracksModel m_screens;
    std::optional<ActiveRoom> m_room;
};
