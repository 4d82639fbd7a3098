/*
 * Keeps the names of the signed-in user in step with the server. start() shows the stored names
 * or, without them, asks the server for the entry; packets then lead to refresh(). A loaded entry
 * is shown, published and finally stored with the version that caused the loading. The preferences
 * hold the names and the version under separate keys, and the order in which they are written
 * matters.
 */
#include "feature/profile/domain/own_profile.h"

#include "core/log/log.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

static const QString profileKey = u"user_profile"_s;
static const QString versionKey = u"user_profile_version"_s;

// Returns null if the record is damaged or belongs to another user. The previous user's record may
// have been written during the sign-out.
static std::optional<OwnProfileNames> parseNames(const QVariant& stored, quint32 number)
{
    const auto record = QJsonDocument::fromJson(stored.toString().toUtf8()).object();
    // store() writes the version as a number, so a missing one marks a damaged record. A missing
    // user number reads as 0.
    if (!record[u"version"_s].isDouble() || record[u"number"_s].toInteger() != number)
        return std::nullopt;
    return OwnProfileNames{record[u"firstName"_s].toString(), record[u"lastName"_s].toString(),
        record[u"nickname"_s].toString()};
}

OwnProfile::OwnProfile(std::shared_ptr<QVClient> client, std::shared_ptr<SignedInUser> user,
    std::shared_ptr<PreferencesStore> preferences,
    std::shared_ptr<PublicProfileRepository> profiles, std::shared_ptr<ContactDirectory> directory)
    : m_client(std::move(client))
    , m_number(user->number)
    , m_preferences(std::move(preferences))
    , m_profiles(std::move(profiles))
    , m_directory(std::move(directory))
{
}

void OwnProfile::start()
{
    // Subscribed before the request below is sent, so that its reply can't be missed.
    m_packets = m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (const auto* people = std::get_if<QVServerExtendedStatusMessage>(&packet))
            receive(*people);
        else if (std::holds_alternative<QVPublicDirectoryReplyMessage>(packet))
            std::ignore = refresh();
    });
    if (const auto names = parseNames(m_preferences->value(profileKey), m_number))
        return show(*names);
    const auto now = quint32(QDateTime::currentSecsSinceEpoch());
    m_client->sendClientPacket(PublicDirectoryRequestPacket{.time = now});
}

void OwnProfile::receive(const QVServerExtendedStatusMessage& people)
{
    for (const ExtendedStatusRecord& person : people.records) {
        if (person.qvNumber != m_number)
            continue;
        const auto part = std::ranges::find(person.entries, u"pubdir"_s, &ExtendedStatusEntry::key);
        if (part == person.entries.end())
            continue;
        const QVariant known = m_preferences->value(versionKey);
        // With version 7 stored, a report of 7 is skipped and 8 loads the entry. Unreadable names
        // are loaded again whatever the version.
        const bool isKnown = known.isValid() && known.toLongLong() >= qint64(part->flags)
            && parseNames(m_preferences->value(profileKey), m_number);
        if (!isKnown)
            std::ignore = refresh(part->flags);
    }
}

Task<> OwnProfile::refresh(std::optional<qint64> version)
{
    // Replies can arrive out of order. If request 2 is answered before request 1, m_latestReply is
    // 2 and the older reply is dropped. A failed request doesn't raise m_latestReply, so an
    // earlier one can still succeed.
    const int request = ++m_requests;
    const auto profile = co_await m_profiles->fetchPublicProfile(QString::number(m_number));
    if (m_isEnded || request < m_latestReply)
        co_return;
    if (!profile) {
        logError(u"Error while synchronizing user profile info"_s, *profile.error().error);
        co_return;
    }
    m_latestReply = request;
    const OwnProfileNames names{stripNameBadges(profile->firstName),
        stripNameBadges(profile->lastName), stripNameBadges(profile->nickname)};
    show(names);
    // Listeners get the entry as it was loaded, with the badges still in the names.
    m_updates.publish(*profile);
    co_await store(names, version);
}

void OwnProfile::show(const OwnProfileNames& names) const
{
    m_names.set(names);
    m_directory->setOwnName(ownProfileDisplayName(
        {.nickname = names.nickname, .firstName = names.firstName, .lastName = names.lastName}));
}

Task<> OwnProfile::store(OwnProfileNames names, std::optional<qint64> version)
{
    const QJsonObject record{{u"number"_s, qint64(m_number)},
        {u"version"_s, m_preferences->value(versionKey).toLongLong()},
        {u"firstName"_s, names.firstName}, {u"lastName"_s, names.lastName},
        {u"nickname"_s, names.nickname}};
    const auto text = QString::fromUtf8(QJsonDocument(record).toJson(QJsonDocument::Compact));
    const bool isStored = co_await m_preferences->write(profileKey, text);
    // The version is written after the names. If it were stored without them, the next report of
    // the same version could leave old names in place.
    if (isStored && version && !m_isEnded)
        std::ignore = co_await m_preferences->write(versionKey, *version);
}
