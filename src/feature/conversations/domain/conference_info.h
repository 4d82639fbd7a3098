#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"
#include "core/domain/signed_in_user.h"

struct ConferenceMember {
    quint32 userId = 0;
    bool isAdmin = false;

    bool operator==(const ConferenceMember&) const = default;
};

// A group conversation as the server last announced it.
struct ConferenceInfo {
    QString conferenceId;
    qint64 sequenceNumber = 0;
    qint64 versionNumber = 0;
    QList<ConferenceMember> members;
    bool hasSeveralAdmins = false;
    bool isUserAdmin = false;

    bool operator==(const ConferenceInfo&) const = default;
};

// The group conversations that the signed-in user is in.
class ConferenceInfoLocalRepository : public KeptAlive {
public:
    ConferenceInfoLocalRepository(
        std::shared_ptr<LocalDatabase> database, const std::shared_ptr<SignedInUser>& user)
        : m_database(std::move(database))
        , m_ownNumber(user->number)
    {
    }

    // The members are the others; the last two fields are known here only. Nothing for an unknown
    // group.
    WatchedQuery<std::optional<ConferenceInfo>> watchConferenceInfo(const QString& conferenceId);
    Task<std::optional<ConferenceInfo>> getConferenceInfoById(QString conferenceId);

    // The ids of the groups that somebody is in.
    WatchedQuery<QSet<QString>> watchConferencesOf(const QString& userId);

    // Everybody who is in a group, once.
    WatchedQuery<std::vector<Interlocutor>> watchMembers();

    // How many people are in each group, the signed-in user among them.
    WatchedQuery<QHash<QString, int>> watchMemberCounts();

    // Takes all members. Writes only what has changed, for each sign-in brings every group.
    Task<> saveConferenceInfo(ConferenceInfo info);

private:
    std::shared_ptr<LocalDatabase> m_database;
    quint32 m_ownNumber;
};
