#pragma once

#include "core/messaging/qv_client.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/contacts/domain/stranger_names.h"
#include "feature/contacts/infrastructure/contact_store.h"

// Finds most of those people by itself: in conversations and groups.
class TemporaryContacts : public KeptAlive, public StrangerNames {
public:
    TemporaryContacts(std::shared_ptr<QVClient> client, std::shared_ptr<ContactStore> store,
        std::shared_ptr<PublicProfileRepository> people);

    // Until the subscription ends.
    [[nodiscard]] Subscription start();

    Task<> add(std::vector<qint64> numbers) override;

private:
    void follow(QVAuthState state);
    Task<> askForAllPresences();
    void askForPresence(qint64 number) const;
    void fetchProfiles(const std::vector<OutdatedProfile>& outdated);
    Task<> fetchNext();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<PublicProfileRepository> m_people;

    std::vector<qint64> m_unstored;
    bool m_isStoring = false;
    std::vector<OutdatedProfile> m_waiting;
    QHash<qint64, qint64> m_asked; // versions without an answer since the login
    int m_fetching = 0;
};
