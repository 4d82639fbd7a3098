#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/authentication/domain/set_user_status_use_case.h"

// What the signed-in user says of their availability, as the user sees it.
struct OwnStatus {
    PresenceStatus status = PresenceStatus::unavailable; // also without a connection
    bool isChanging = false; // the server hasn't answered to this status yet
    std::optional<QString> description = {}; // nothing until it is known
    PresenceStatus reported = status; // by the server

    bool operator==(const OwnStatus&) const = default;
};

// The user's own status and description. It keeps what the server reported last, and what the user
// has chosen since: that is sent on every new connection until the server has answered.
class OwnPresence {
    ValuePublisher<OwnStatus> m_shown{{}};

public:
    OwnPresence(std::shared_ptr<QVClient> client, std::shared_ptr<SignedInUser> user,
        std::shared_ptr<Clock> clock, SetUserStatusUseCase setUserStatus);

    const ValueStream<OwnStatus> shown = m_shown;

    void chooseStatus(PresenceStatus status);
    void describe(const QString& description);

private:
    struct Report {
        PresenceStatus status = PresenceStatus::unavailable;
        QString description;
    };

    // What was said on one connection.
    struct Talk {
        bool isGreeted = false; // the server has told the status that the user had before
        bool isGreetingLate = false;
        bool isSent = false; // what was chosen
        bool isAwaited = false; // the answer
        int unanswered = 0;
        Subscription patience = {}; // for the greeting, then for the answer
    };

    void receive(const StatusRecord& record);
    bool isReported() const;
    std::optional<PresenceStatus> statusToSend() const;
    void send();
    void show() const;

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    SetUserStatusUseCase m_setUserStatus;

    std::optional<Report> m_reported;
    std::optional<PresenceStatus> m_chosenStatus;
    std::optional<QString> m_chosenDescription;
    std::optional<Talk> m_talk; // nothing without a connection

    std::vector<Subscription> m_streams;
};
