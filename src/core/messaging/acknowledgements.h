#pragma once

#include "core/messaging/qv_client.h"

#include <QRandomGenerator>

// The numbers that tie packets to their answers, in the session of one signed-in user.
class Acknowledgements {
public:
    explicit Acknowledgements(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
    }

    // Every packet that has a number takes it here, but for texts, which keep their own. Each
    // session begins with another one: the server treats what has the same number as resent.
    qint64 nextSequenceNumber() { return m_nextSequenceNumber++; }

    // The server resends what isn't acknowledged.
    void acknowledge(QVAcknowledgeType type, quint32 number) const
    {
        m_client->sendClientPacket(CliAckGenericPacket{type, number});
    }

private:
    std::shared_ptr<QVClient> m_client;
    quint32 m_nextSequenceNumber = QRandomGenerator::global()->generate();
};

// Acknowledges the entries of the server's archive, which nobody needs here.
struct ArchiveEntryAckHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Acknowledgements> acknowledgements;

    [[nodiscard]] Subscription operator()() const;
};

// Acknowledges events, such as invitations and calls.
struct ServerEventAckHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Acknowledgements> acknowledgements;

    [[nodiscard]] Subscription operator()() const;
};
