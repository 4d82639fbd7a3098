#pragma once

#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/conversations/domain/conference_info.h"

// Names, avatars and presence for all views, taken from the contacts and the members of groups.
class ContactProfiles : public InterlocutorProfiles {
public:
    // `avatarAddress` is the base URL of all avatars.
    ContactProfiles(std::shared_ptr<ContactDirectory> directory,
        std::shared_ptr<ConferenceInfoLocalRepository> conferences, QString avatarAddress,
        quint32 ownNumber);

    [[nodiscard]] Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener) override;
    [[nodiscard]] Subscription followAvatar(const Interlocutor& interlocutor,
        std::function<void(const AvatarRecord&)> listener) override;
    InterlocutorAvatarUrls avatarUrlsOf(const QString& userId) const override;
    [[nodiscard]] Subscription followPresence(
        const QString& userId, std::function<void(PresenceStatus)> listener) override;
    [[nodiscard]] Subscription followDescription(
        const QString& userId, std::function<void(const QString&)> listener) override;

private:
    Subscription followGroupName(
        const QString& id, std::function<void(const QString&)> listener) const;

    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
    QString m_avatarAddress;
    QString m_ownNumber;
};
