#pragma once

#include "core/messaging/qv_client.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/contacts/domain/stranger_names.h"
#include "feature/contacts/infrastructure/contact_store.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/conversation_list.h"

// Stores people who aren't on the contact list, and loads their names and presence. Most of them
// are found in the conversations and groups.
class TemporaryContacts : public KeptAlive, public StrangerNames {
public:
    TemporaryContacts(std::shared_ptr<QVClient> client, std::shared_ptr<ContactStore> store,
        std::shared_ptr<ContactDirectory> directory,
        std::shared_ptr<ConversationList> conversations,
        std::shared_ptr<ConferenceInfoLocalRepository> groups,
        std::shared_ptr<PublicProfileRepository> profiles,
        const std::shared_ptr<SignedInUser>& user);

    // Runs until the subscription is dropped.
    [[nodiscard]] Subscription start();

    Task<> add(std::vector<qint64> numbers) override;

private:
    void update();
    void addInterlocutors();
    void addMembers();
    template <class People, class Projection = std::identity>
    void addStrangers(const People& people, Projection interlocutorOf = {});
    Task<> askForAllPresences();
    void askForPresence(qint64 number) const;
    void fetchProfiles(const std::vector<OutdatedProfile>& outdated);
    Task<> fetchNext();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<ConversationList> m_conversations;
    std::shared_ptr<ConferenceInfoLocalRepository> m_groups;
    std::shared_ptr<PublicProfileRepository> m_profiles;
    quint32 m_ownNumber;

    std::vector<Interlocutor> m_members; // members of all groups
    QSet<QString> m_checked; // ids checked since the last change of the contacts or the connection
    std::vector<qint64> m_numbersToStore;
    bool m_isStoring = false;
    std::vector<OutdatedProfile> m_outdated;
    QHash<qint64, qint64> m_requestedVersions; // of pending and failed requests, by number
    int m_runningFetches = 0;
};
