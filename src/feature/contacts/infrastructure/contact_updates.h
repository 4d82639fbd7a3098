#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/contacts/infrastructure/contact_store.h"

// Handles the server's packets about people: their presence and new versions of their profiles.
class ContactUpdates {
public:
    ContactUpdates(std::shared_ptr<QVClient> client, std::shared_ptr<ContactDirectory> directory,
        std::shared_ptr<ContactStore> store, std::shared_ptr<Clock> clock);

private:
    void setPresence(const StatusRecord& status) const;
    void storeVersions(const QVServerExtendedStatusMessage& profiles);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<Clock> m_clock;

    QSet<quint32> m_seen; // people whose versions have been received in this session
    std::vector<ProfileVersions> m_versionsToStore; // written together
    Subscription m_storing;
    std::vector<Subscription> m_streams;
};
