/*
 * Keeps a copy of each sent text until the server acknowledges or refuses it, and sends those that
 * are left again 3 seconds after authentication. Sent packets, server replies and authentication
 * states arrive through separate subscriptions, which work together through m_pending and the
 * timer.
 */
#include "feature/conversations/infrastructure/pending_text_resender.h"

using namespace std::chrono_literals;

static std::optional<quint32> textNumber(const ClientPacket& packet)
{
    if (const auto* text = std::get_if<CliTextGenericPacket>(&packet))
        return text->seqNumber;
    if (const auto* text = std::get_if<CliConferenceTextGenericPacket>(&packet))
        return text->seqNumber;
    return std::nullopt;
}

PendingTextResender::PendingTextResender(
    std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_clock(std::move(clock))
{
    m_streams.push_back(
        m_client->sentPackets.subscribe([this](const ClientPacket& packet) { keep(packet); }));
    // A refusal also removes the text; otherwise it would be sent again after each sign-in.
    m_streams.push_back(m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (const auto* sent = std::get_if<QVServerAcknowledgeMessage>(&packet))
            m_pending.erase(sent->seqNumber);
        else if (const auto* refused = std::get_if<QVServerErrorMessage>(&packet))
            m_pending.erase(refused->messageSeq);
    }));
    m_streams.push_back(m_client->authState.subscribe([this](QVAuthState state) {
        // Each state report stops a running wait, while m_pending keeps its texts for the next
        // sign-in.
        m_resendTimer = {};
        m_isWaiting = false;
        if (state == QVAuthState::authenticated)
            resendLater();
    }));
}

void PendingTextResender::keep(const ClientPacket& packet)
{
    const auto number = textNumber(packet);
    // A number that is already kept changes nothing, so sending a text again neither restarts the
    // wait nor adds an entry.
    if (!number || m_pending.contains(*number))
        return;
    // With sign-in at 0 s and a new text at 2 s, all pending texts are sent at 5 s instead of 3 s.
    if (m_isWaiting)
        resendLater(); // a new text gets its time too
    m_pending.emplace(*number, packet);
}

void PendingTextResender::resendLater()
{
    m_isWaiting = true;
    m_resendTimer = m_clock->after(3s, [this] {
        m_isWaiting = false;
        // Loops over a copy, because a reply or a sent packet handled during the loop may change
        // m_pending. The entries stay until the server answers.
        for (const auto& [number, packet] : std::map(m_pending))
            m_client->sendClientPacket(packet);
    });
}
