#include "feature/contacts/infrastructure/contact_list_edits.h"

#include "core/api/confirmed.h"
#include "core/async/race.h"
#include "core/log/log.h"

#include <algorithm>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

ContactListEdits::ContactListEdits(std::shared_ptr<ContactListService> service,
    std::shared_ptr<ContactStore> store, std::shared_ptr<ContactDirectory> directory,
    std::shared_ptr<PublicProfileRepository> people, std::shared_ptr<RestInvitations> invitations,
    std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock)
    : m_service(std::move(service))
    , m_store(std::move(store))
    , m_directory(std::move(directory))
    , m_people(std::move(people))
    , m_invitations(std::move(invitations))
    , m_client(std::move(client))
    , m_clock(std::move(clock))
{
}

static QJsonObject attribute(const QString& type, const QString& value)
{
    return {{u"type"_s, type}, {u"value"_s, value}};
}

// The service has separate lists for people and group conversations.
static QJsonObject changeOf(const Contact& contact, const QJsonObject& entry)
{
    const bool isConference = contact.kind == ContactKind::conference;
    return {{isConference ? u"conferences"_s : u"contacts"_s, QJsonArray{entry}}};
}

Task<ApiResult<>> ContactListEdits::edit(
    QByteArray method, QJsonObject change, WhenOffline whenOffline)
{
    const std::optional<qint64> version = co_await m_store->listVersion();
    if (!version)
        co_return ContactListNotReadyFailure();
    co_return co_await m_service->edit(method, change, *version, whenOffline);
}

bool ContactListEdits::isListed(const QString& number) const
{
    const auto known = m_directory->find({number, InterlocutorType::user});
    return known && known->kind == ContactKind::user;
}

Task<bool> ContactListEdits::waitForList(std::function<bool()> hasHappened)
{
    co_return co_await raceFirst<bool>({
        [&](const Promise<bool>& promise) {
            return m_directory->book.subscribe([promise, hasHappened](const auto&) {
                if (hasHappened())
                    promise.completeOnce(true);
            });
        },
        raceTimeout<bool>(
            m_clock, 5s, [](const Promise<bool>& promise) { promise.completeOnce(false); }),
    });
}

Task<ApiResult<>> ContactListEdits::confirmedEdit(
    QByteArray method, QJsonObject change, std::function<bool()> hasHappened)
{
    co_return co_await confirmed(
        co_await edit(method, change), [=, this] { return waitForList(hasHappened); });
}

Task<ApiResult<>> ContactListEdits::addContact(QString number, bool isInvited)
{
    if (!isListed(number)) {
        const ApiResult<> added = co_await addToList(number);
        if (!added)
            co_return added;
    } else if (!m_unconfirmed.contains(number)) {
        co_return ContactAlreadyInListFailure();
    }
    m_unconfirmed.remove(number);
    m_client->sendClientPacket(CliAddNotifyAalnumPacket{
        ContactUserType::userNormal, {SignInIdentityType::numerical, number}});
    if (isInvited)
        std::ignore = m_invitations->inviteToContacts(number);
    co_return {};
}

Task<ApiResult<>> ContactListEdits::addToList(QString number)
{
    const ApiResult<PublicProfile> profile
        = co_await m_people->fetchPublicProfile(number, WhenOffline::fails);
    if (!profile)
        co_return profile.error();
    const std::optional<SignedInUser> self = m_client->signedInUser.value();
    if (self && profile->id == QString::number(self->number))
        co_return OwnNumberFailure();

    const QString name = profile->label.isEmpty() ? profile->id : profile->label;
    const QJsonObject contact{{u"attributes"_s,
        QJsonArray{attribute(u"QVNumber"_s, profile->id), attribute(u"ShowName"_s, name),
            attribute(u"FlagFriend"_s, u"1"_s)}}};
    const ApiResult<> added = co_await confirmedEdit(
        "POST", {{u"contacts"_s, QJsonArray{contact}}}, [=, this] { return isListed(number); });
    if (!added && added.error().mayHaveHappened)
        m_unconfirmed.insert(number);
    co_return added;
}

Task<ApiResult<>> ContactListEdits::addConferenceContact(QString name, QString conferenceId)
{
    // An earlier attempt may have added the group conversation although its reply was lost.
    const Interlocutor interlocutor{conferenceId, InterlocutorType::conference};
    if (const auto listed = m_directory->find(interlocutor)) {
        if (contactDisplayName(*listed) != name)
            co_return co_await renameContact(interlocutor, name);
        co_return {};
    }
    const QJsonObject conference{{u"attributes"_s,
        QJsonArray{attribute(u"ConferenceID"_s, conferenceId), attribute(u"ShowName"_s, name)}}};
    co_return co_await confirmedEdit("POST", {{u"conferences"_s, QJsonArray{conference}}},
        [=, this] { return m_directory->find(interlocutor) != nullptr; });
}

Task<ApiResult<>> ContactListEdits::removeContact(Interlocutor interlocutor)
{
    const auto contact = m_directory->find(interlocutor);
    if (!contact || contact->kind == ContactKind::temporary)
        co_return UnknownContactFailure();
    const QByteArray method = contact->kind == ContactKind::conference ? "DELETE" : "POST";
    co_return co_await confirmedEdit(
        method, changeOf(*contact, {{u"cid"_s, contact->contactId}}), [=, this] {
            const auto now = m_directory->find(interlocutor);
            return !now || now->kind == ContactKind::temporary;
        });
}

Task<ApiResult<>> ContactListEdits::setContactFavourite(Interlocutor interlocutor, bool isFavourite)
{
    const auto contact = m_directory->find(interlocutor);
    if (!contact || contact->kind == ContactKind::temporary)
        co_return UnknownContactFailure();
    const QJsonArray favourites{favouritesGroupId};
    QJsonObject entry{{u"attributes"_s, QJsonArray()},
        {u"gids"_s,
            QJsonObject{{u"add"_s, isFavourite ? favourites : QJsonArray()},
                {u"remove"_s, isFavourite ? QJsonArray() : favourites}}}};
    if (contact->kind == ContactKind::user && contact->externalId)
        entry[u"external_id"_s] = *contact->externalId;
    else
        entry[u"cid"_s] = contact->contactId;
    co_return co_await edit("POST", changeOf(*contact, entry), WhenOffline::waits);
}

Task<ApiResult<>> ContactListEdits::renameContact(Interlocutor interlocutor, QString newName)
{
    const auto contact = m_directory->find(interlocutor);
    if (!contact || contact->kind == ContactKind::temporary)
        co_return UnknownContactFailure();
    const auto name = std::ranges::find(
        contact->attributes, ContactAttributeKind::showName, &ContactAttribute::kind);
    if (name == contact->attributes.end())
        co_return UnknownContactFailure();
    const QJsonObject entry{{u"cid"_s, contact->contactId},
        {u"attributes"_s, QJsonArray{QJsonObject{{u"aid"_s, name->id}, {u"value"_s, newName}}}}};
    co_return co_await confirmedEdit("POST", changeOf(*contact, entry), [=, this] {
        const auto now = m_directory->find(interlocutor);
        return now && now->text(ContactAttributeKind::showName) == newName;
    });
}
