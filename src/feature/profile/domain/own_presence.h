#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/authentication/domain/set_user_status_use_case.h"

// The signed-in user's status, as it is shown to the user.
struct OwnStatus {
    PresenceStatus status = PresenceStatus::unavailable; // "unavailable" without a connection
    bool isChanging = false; // the server hasn't confirmed this status yet
    std::optional<QString> description = {}; // null until it is known
    PresenceStatus reported = status; // the last status from the server

    bool operator==(const OwnStatus&) const = default;
};

// The signed-in user's status and description. The user's choice is sent on every new connection
// until the server has replied.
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

    // How far the status has been exchanged with the server over the current connection.
    struct StatusExchange {
        bool hasInitialStatus = false; // the server has reported the previous status
        bool isInitialStatusLate = false;
        bool isSent = false; // the user's choice has been sent
        bool isAwaited = false; // the server's reply is pending
        int unanswered = 0;
        Subscription timeout = {}; // for the initial status, then for the reply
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
    std::optional<StatusExchange> m_exchange; // null without a connection

    std::vector<Subscription> m_streams;
};
