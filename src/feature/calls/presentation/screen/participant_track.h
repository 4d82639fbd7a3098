#pragma once

#include "core/ui/lists/keyed_list_model.h"
#include "feature/calls/domain/call_room.h"

#include <QtQml/qqmlregistration.h>

// A participant or a shared screen, as views show it.
struct ParticipantTrack {
    Q_GADGET
    QML_VALUE_TYPE(participantTrack)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString videoTrack MEMBER videoTrack)
    Q_PROPERTY(bool isScreen MEMBER isScreen)
    Q_PROPERTY(bool isLocal MEMBER isLocal)
    Q_PROPERTY(bool isMicrophoneOn MEMBER isMicrophoneOn)
    Q_PROPERTY(bool isSpeaking MEMBER isSpeaking)

public:
    QString sid;
    QString number;
    QString name;
    QString videoTrack; // empty: the avatar is shown
    bool isScreen = false;
    bool isLocal = false;
    bool isMicrophoneOn = false;
    bool isSpeaking = false; // and not muted

    bool operator==(const ParticipantTrack&) const = default;
};

ParticipantTrack personTile(const CallParticipant& participant, const CallPeople& room);
ParticipantTrack screenTile(const CallParticipant& participant, const CallPeople& room);

class ParticipantTracksModel : public KeyedListModel<ParticipantTrack, &ParticipantTrack::sid> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};
