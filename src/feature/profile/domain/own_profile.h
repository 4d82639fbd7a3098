#pragma once

#include "core/messaging/qv_client.h"
#include "core/platform/stores/preferences_store.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/public_profile.h"

struct OwnProfileNames {
    QString firstName;
    QString lastName;
    QString nickname;

    bool operator==(const OwnProfileNames&) const = default;
};

// The signed-in user's entry in the public directory. The names are stored for the next start, and
// loaded again when the server reports a newer version.
class OwnProfile : public KeptAlive {
    StreamPublisher<PublicProfile> m_updates;
    ValuePublisher<OwnProfileNames> m_names{OwnProfileNames()};

public:
    OwnProfile(std::shared_ptr<QVClient> client, std::shared_ptr<SignedInUser> user,
        std::shared_ptr<PreferencesStore> preferences,
        std::shared_ptr<PublicProfileRepository> profiles,
        std::shared_ptr<ContactDirectory> directory);

    const Stream<PublicProfile> updates = m_updates; // the entry, each time it has been loaded
    const ValueStream<OwnProfileNames> names = m_names; // empty until they are known

    // Starts listening to the server. Must be called only once.
    void start();

    // Called at the sign-out: later replies are ignored.
    void end() { m_isEnded = true; }

    Task<> refresh(std::optional<qint64> version = {});

private:
    void receive(const QVServerExtendedStatusMessage& people);
    void show(const OwnProfileNames& names) const;
    Task<> store(OwnProfileNames names, std::optional<qint64> version);

    std::shared_ptr<QVClient> m_client;
    quint32 m_number;
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<PublicProfileRepository> m_profiles;
    std::shared_ptr<ContactDirectory> m_directory;

    bool m_isEnded = false;
    int m_requests = 0;
    int m_latestReply = 0; // the request whose names are shown
    Subscription m_packets;
};
