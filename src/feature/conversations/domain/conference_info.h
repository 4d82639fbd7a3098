#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"
#include "core/domain/signed_in_user.h"

struct ConferenceMember {
    quint32 userId = 0;
    bool isAdmin = false;

    bool operator==(const ConferenceMember&) const = default;
};

// The state of a group conversation, as last announced by the server.
struct ConferenceInfo {
    QString conferenceId;
    qint64 sequenceNumber = 0;
    qint64 versionNumber = 0;
    QList<ConferenceMember> members;
    bool hasSeveralAdmins = false;
    bool isUserAdmin = false;

    bool operator==(const ConferenceInfo&) const = default;
};

// The stored group conversations of the signed-in user.
class ConferenceInfoLocalRepository : public KeptAlive {
public:
    ConferenceInfoLocalRepository(
        std::shared_ptr<LocalDatabase> database, const std::shared_ptr<SignedInUser>& user)
        : m_database(std::move(database))
        , m_ownNumber(user->number)
    {
    }

    // `members` excludes the signed-in user. Only these two functions set `hasSeveralAdmins` and
    // `isUserAdmin`. Null for an unknown group.
    WatchedQuery<std::optional<ConferenceInfo>> watchConferenceInfo(const QString& conferenceId);
    Task<std::optional<ConferenceInfo>> getConferenceInfoById(QString conferenceId);

    // Returns the ids of all groups.
    Task<QSet<QString>> allConferences();

    // The ids of the groups that this user is a member of.
    WatchedQuery<QSet<QString>> watchConferencesOf(const QString& userId);

    // The members of all groups, each user once.
    WatchedQuery<std::vector<Interlocutor>> watchMembers();

    // The number of members of each group, including the signed-in user.
    WatchedQuery<QHash<QString, int>> watchMemberCounts();

    // `info.members` must include the signed-in user. Writes only changes, because the server sends
    // every group after each sign-in.
    Task<> saveConferenceInfo(ConferenceInfo info);

private:
    std::shared_ptr<LocalDatabase> m_database;
    quint32 m_ownNumber;
};
