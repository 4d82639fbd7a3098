#pragma once

#include "core/domain/interlocutor.h"
#include "core/messaging/protocol/server_packets.h"

// A call that this client has started, or that the server has reported.
struct KnownMeeting {
    QString meetingId;
    Interlocutor interlocutor;
    QDateTime startedAt;
    bool isOutgoing = false; // started by this client

    bool operator==(const KnownMeeting&) const = default;
};

struct CallStartedSignal {
    KnownMeeting meeting;

    bool operator==(const CallStartedSignal&) const = default;
};

struct CallEndedSignal {
    QString meetingId;

    bool operator==(const CallEndedSignal&) const = default;
};

// One of the user's devices has joined the call.
struct CallAnsweredSignal {
    QString meetingId;

    bool operator==(const CallAnsweredSignal&) const = default;
};

using CallSignal = std::variant<CallStartedSignal, CallEndedSignal, CallAnsweredSignal>;

// Null if the event isn't a call signal, or can't be read.
std::optional<CallSignal> callSignalFromEvent(const QVServerEventGenericMessage& event);
