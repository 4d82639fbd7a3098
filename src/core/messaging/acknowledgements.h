#pragma once

#include "core/messaging/qv_client.h"

#include <QRandomGenerator>

// Numbers outgoing packets and acknowledges incoming ones, in the session of one signed-in user.
class Acknowledgements {
public:
    explicit Acknowledgements(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
    }

    // Numbers all packets except texts, which have their own sequence. Each session begins with a
    // random number, because the server treats a packet with a known number as resent.
    qint64 nextSequenceNumber() { return m_nextSequenceNumber++; }

    // The server resends packets that aren't acknowledged.
    void acknowledge(QVAcknowledgeType type, quint32 number) const
    {
        m_client->sendClientPacket(CliAckGenericPacket{type, number});
    }

private:
    std::shared_ptr<QVClient> m_client;
    quint32 m_nextSequenceNumber = QRandomGenerator::global()->generate();
};

// Acknowledges the entries of the server's archive. Orvo doesn't use them.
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
