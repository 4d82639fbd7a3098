/*
 * Merges the user's choice with the server's reports about the user's own number into one shown
 * status. A choice goes out through send() and is kept until receive() finds it answered or
 * reported. m_exchange holds the progress on one connection, while the choice and the last report
 * outlive it. Both paths end in show(), which publishes the result.
 */
#include "feature/profile/domain/own_presence.h"

#include "core/messaging/packet_exchange.h"
#include "core/messaging/protocol/presence_codes.h"

using namespace std::chrono_literals;

OwnPresence::OwnPresence(std::shared_ptr<QVClient> client, std::shared_ptr<SignedInUser> user,
    std::shared_ptr<Clock> clock, SetUserStatusUseCase setUserStatus)
    : m_client(std::move(client))
    , m_clock(std::move(clock))
    , m_setUserStatus(std::move(setUserStatus))
{
    m_streams.push_back(m_client->incomingPackets.subscribe(
        [this, number = user->number](const ServerPacket& packet) {
            const StatusRecord* record = std::get_if<QVServerNotifyMessage>(&packet);
            if (!record)
                record = std::get_if<QVServerContactStatusChangeMessage>(&packet);
            if (record && record->qvNumber == number)
                receive(*record);
        }));
    m_streams.push_back(m_client->live.number.subscribe([this](int connection) {
        // A fresh exchange drops the counters and the timeout of the old connection, whose missing
        // answers aren't expected here.
        m_exchange = connection == 0 ? std::nullopt : std::optional(StatusExchange());
        send();
    }));
}

void OwnPresence::chooseStatus(PresenceStatus status)
{
    m_chosenStatus = status;
    send();
}

void OwnPresence::describe(const QString& description)
{
    // The shown description includes a choice that is still waiting, so repeating it doesn't send
    // it again.
    if (shown.value().description == description)
        return;
    m_chosenDescription = description;
    send();
}

void OwnPresence::receive(const StatusRecord& record)
{
    m_reported = {presenceFromProtocolStatus(record.status), record.description};
    if (!m_exchange)
        return show();
    // The first report on a connection isn't counted as an answer. If one choice has already been
    // sent, that report leaves `unanswered` at 1 and the second one lowers it to 0.
    const bool isAnswer
        = std::exchange(m_exchange->hasInitialStatus, true) && m_exchange->unanswered > 0;
    m_exchange->unanswered -= int(isAnswer);
    // The status is known now, so a waiting description can go out with it.
    if (!m_exchange->isSent)
        return send();
    // Reports that the server sent before it received the newest choice don't confirm it.
    const bool isLastAnswer = isAnswer && m_exchange->unanswered == 0;
    // The last answer ends the wait even if it differs from the choice.
    if (isLastAnswer || isReported()) {
        m_chosenStatus.reset();
        m_chosenDescription.reset();
        m_exchange->isSent = false;
        m_exchange->isAwaited = false;
        m_exchange->timeout = {};
    }
    show();
}

// Whether the server's last report contains the user's choice.
bool OwnPresence::isReported() const
{
    // A part that wasn't chosen is compared with itself and matches. m_reported must be set before
    // the call.
    return m_chosenStatus.value_or(m_reported->status) == m_reported->status
        && m_chosenDescription.value_or(m_reported->description) == m_reported->description;
}

// A description can only be sent together with a status. Another device may have changed the
// status, so a description waits until the server reports it, or until the timeout.
std::optional<PresenceStatus> OwnPresence::statusToSend() const
{
    if (m_chosenStatus || !m_chosenDescription
        || !(m_exchange->hasInitialStatus || m_exchange->isInitialStatusLate))
        return m_chosenStatus;
    // After the timeout this can be a report from an earlier connection.
    return m_reported ? m_reported->status : PresenceStatus::available;
}

void OwnPresence::send()
{
    const std::optional<PresenceStatus> status = m_exchange ? statusToSend() : std::nullopt;
    if (m_exchange && !status && m_chosenDescription) {
        m_exchange->timeout = m_clock->after(3s, [this] {
            m_exchange->isInitialStatusLate = true;
            send();
        });
    }
    if (status) {
        m_exchange->isSent = true;
        m_exchange->isAwaited = true;
        ++m_exchange->unanswered;
        // The timeout only ends the pending display. The choice itself is kept and sent again on
        // the next connection.
        m_exchange->timeout = afterReplies(m_client, m_clock, 10s, [this] {
            m_exchange->isAwaited = false;
            show();
        });
        std::ignore = m_setUserStatus(*status, m_chosenDescription);
    }
    show();
}

void OwnPresence::show() const
{
    const Report reported = m_reported.value_or(Report());
    OwnStatus next;
    if (m_reported)
        next.description = reported.description;
    if (m_chosenDescription)
        next.description = m_chosenDescription;
    if (m_exchange) {
        next.isChanging = m_exchange->isAwaited && m_chosenStatus;
        next.status = next.isChanging ? *m_chosenStatus : reported.status;
        next.reported = reported.status;
    }
    m_shown.set(next);
}
