#include "core/messaging/acknowledgements.h"

Subscription ArchiveEntryAckHandler::operator()() const
{
    return client->incomingPackets.subscribe([own = acknowledgements](const ServerPacket& packet) {
        if (const auto* entry = std::get_if<QVArchiveEntryMessage>(&packet))
            own->acknowledge(QVAcknowledgeType::ackTypeArchiveEntryMessage, entry->seqNumber);
    });
}

Subscription ServerEventAckHandler::operator()() const
{
    return client->incomingPackets.subscribe([own = acknowledgements](const ServerPacket& packet) {
        if (const auto* event = std::get_if<QVServerEventGenericMessage>(&packet))
            own->acknowledge(QVAcknowledgeType::ackTypeSrvEventMessage, event->seq);
    });
}
