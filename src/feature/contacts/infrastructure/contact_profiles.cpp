#include "feature/contacts/infrastructure/contact_profiles.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

static constexpr qsizetype maxNames = 20; // more than fit into any title

ContactProfiles::ContactProfiles(std::shared_ptr<ContactDirectory> directory,
    std::shared_ptr<ConferenceInfoLocalRepository> conferences, QString avatarAddress,
    quint32 ownNumber)
    : m_directory(std::move(directory))
    , m_conferences(std::move(conferences))
    , m_avatarAddress(std::move(avatarAddress))
    , m_ownNumber(QString::number(ownNumber))
{
}

Subscription ContactProfiles::followDisplayName(
    const Interlocutor& interlocutor, std::function<void(const QString&)> listener)
{
    if (interlocutor.type == InterlocutorType::conference)
        return followGroupName(interlocutor.id, std::move(listener));
    if (interlocutor.id == m_ownNumber) {
        return m_directory->ownName.subscribe(
            [id = m_ownNumber, listener = std::move(listener)](
                const QString& name) { listener(name.isEmpty() ? id : name); });
    }
    return m_directory->followContact(interlocutor,
        [id = interlocutor.id, listener = std::move(listener)](
            const ContactDirectory::KnownContact& contact) {
            listener(contact ? contactNodeLabel(*contact) : id);
        });
}

struct Texts {
    Q_DECLARE_TR_FUNCTIONS(GroupNames)
};

// Uses only the first names.
static QString nameOfMembers(const ContactDirectory& directory, const ConferenceInfo& info)
{
    if (info.members.isEmpty())
        return Texts::tr("Group Chat"); // all other members have left
    QStringList names;
    for (const ConferenceMember& member :
        info.members.first(std::min(info.members.size(), maxNames))) {
        const QString number = QString::number(member.userId);
        const auto contact = directory.find({number, InterlocutorType::user});
        names.append(contact ? contactNodeLabel(*contact).section(u' ', 0, 0) : number);
    }
    return names.join(u", "_s);
}

Subscription ContactProfiles::followGroupName(
    const QString& id, std::function<void(const QString&)> listener) const
{
    struct Following {
        std::optional<ConferenceInfo> info;
        Subscription infos;
        Subscription contacts;
    };
    const auto following = std::make_shared<Following>();
    const auto notify = [id, listener = std::move(listener), directory = m_directory,
                            state = std::weak_ptr(following)] {
        const auto contact = directory->find({id, InterlocutorType::conference});
        const auto name = contact ? contactDisplayName(*contact) : std::nullopt;
        const auto current = state.lock();
        if (name)
            listener(*name);
        else if (current && current->info)
            listener(nameOfMembers(*directory, *current->info));
        else
            listener(id);
    };
    following->infos = m_conferences->watchConferenceInfo(id).subscribe(
        [notify, state = std::weak_ptr(following)](const std::optional<ConferenceInfo>& info) {
            if (const auto current = state.lock())
                current->info = info;
            notify();
        });
    following->contacts = m_directory->book.subscribe([notify](const auto&) { notify(); });
    return Subscription(following);
}

InterlocutorAvatarUrls ContactProfiles::avatarUrlsOf(const QString& userId) const
{
    const auto address = [&](int pixels) {
        return u"%1/user,%2/s,%3x%3"_s.arg(m_avatarAddress, userId).arg(pixels);
    };
    return {address(50), address(100), address(200)};
}

Subscription ContactProfiles::followAvatar(
    const Interlocutor& interlocutor, std::function<void(const AvatarRecord&)> listener)
{
    if (interlocutor.type == InterlocutorType::conference)
        return {};
    return m_directory->followAvatar(interlocutor.id,
        [urls = avatarUrlsOf(interlocutor.id), listener = std::move(listener)](
            const AvatarVersion& avatar) { listener({urls, int(avatar.version), avatar.data}); });
}

Subscription ContactProfiles::followPresence(
    const QString& userId, std::function<void(PresenceStatus)> listener)
{
    return m_directory->followPresence(
        userId, [listener = std::move(listener)](const ContactPresence& presence) {
            listener(presence.status);
        });
}

Subscription ContactProfiles::followDescription(
    const QString& userId, std::function<void(const QString&)> listener)
{
    return m_directory->followPresence(
        userId, [listener = std::move(listener)](const ContactPresence& presence) {
            listener(presence.description);
        });
}
