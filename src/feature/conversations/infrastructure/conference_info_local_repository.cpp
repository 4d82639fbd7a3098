/*
 * Stores what is known about groups in two tables, one row per group and one per member, and
 * answers one-time and watched queries about them. Queries for a single group show it from the
 * signed-in user's side: the own entry is taken out of the members and turned into flags. Saving
 * compares the new data with the unfiltered rows instead, so the own entry takes part in the
 * comparison. Each watch names the tables that its result depends on.
 */
#include "core/database/tables/conversation_tables.h"
#include "feature/conversations/domain/conference_info.h"

#include <algorithm>

// Returns null if the group has no row of its own, even if member rows exist for it.
static std::optional<ConferenceInfo> readInfo(
    SqlConnection& connection, const QString& conferenceId)
{
    const auto rows
        = ConferenceInfoEntityTable::select(connection, "WHERE conference_id = ?", conferenceId);
    if (rows.empty())
        return std::nullopt;
    ConferenceInfo info{.conferenceId = conferenceId,
        .sequenceNumber = rows.front().sequenceNumber,
        .versionNumber = rows.front().versionNumber};
    // Rows come back in the order in which saveInfo() inserted them. It compares the lists with
    // their order, so an unsorted result could look like a change.
    for (const ConferenceMemberEntityData& row : ConferenceMemberEntityTable::select(
             connection, "WHERE conference_id = ? ORDER BY rowid", conferenceId))
        info.members.append({quint32(row.userId), row.isAdmin});
    return info;
}

// Builds the query that the watch and the one-time read share. The lambda holds copies of its
// arguments, because it can run after the caller's references have ended.
static auto infoForUser(quint32 ownNumber, const QString& conferenceId)
{
    return [=](SqlConnection& connection) {
        auto info = readInfo(connection, conferenceId);
        if (info) {
            // Both flags need the full list, so they are set before the own entry is removed. With
            // admins 1 and 2, member 3 and own number 1, both flags become true and the members
            // left are 2 and 3.
            info->hasSeveralAdmins
                = std::ranges::count(info->members, true, &ConferenceMember::isAdmin) > 1;
            info->isUserAdmin = info->members.contains(ConferenceMember{ownNumber, true});
            info->members.removeIf(
                [&](const ConferenceMember& member) { return member.userId == ownNumber; });
        }
        return info;
    };
}

WatchedQuery<std::optional<ConferenceInfo>> ConferenceInfoLocalRepository::watchConferenceInfo(
    const QString& conferenceId)
{
    return m_database->watch(
        {ConferenceInfoEntityTable::name(), ConferenceMemberEntityTable::name()},
        infoForUser(m_ownNumber, conferenceId));
}

Task<std::optional<ConferenceInfo>> ConferenceInfoLocalRepository::getConferenceInfoById(
    QString conferenceId)
{
    return m_database->read(infoForUser(m_ownNumber, conferenceId));
}

Task<QSet<QString>> ConferenceInfoLocalRepository::allConferences()
{
    return m_database->read([](SqlConnection& connection) {
        QSet<QString> ids;
        for (const ConferenceInfoEntityData& row : ConferenceInfoEntityTable::select(connection))
            ids.insert(row.conferenceId);
        return ids;
    });
}

WatchedQuery<QSet<QString>> ConferenceInfoLocalRepository::watchConferencesOf(const QString& userId)
{
    // User ids are stored as numbers. A text that isn't a number is looked up as 0.
    return m_database->watch(
        {ConferenceMemberEntityTable::name()}, [userId](SqlConnection& connection) {
            QSet<QString> ids;
            for (const ConferenceMemberEntityData& row : ConferenceMemberEntityTable::select(
                     connection, "WHERE user_id = ?", userId.toLongLong()))
                ids.insert(row.conferenceId);
            return ids;
        });
}

WatchedQuery<std::vector<Interlocutor>> ConferenceInfoLocalRepository::watchMembers()
{
    return m_database->watch({ConferenceMemberEntityTable::name()}, [](SqlConnection& connection) {
        std::vector<Interlocutor> members;
        // A user who is in several groups is returned once. The own user isn't filtered out here,
        // unlike in infoForUser().
        auto rows = connection.query(
            "SELECT DISTINCT user_id FROM " + ConferenceMemberEntityTable::name());
        while (rows.next())
            members.push_back({QString::number(rows.value<qint64>(0)), InterlocutorType::user});
        return members;
    });
}

WatchedQuery<QHash<QString, int>> ConferenceInfoLocalRepository::watchMemberCounts()
{
    return m_database->watch({ConferenceMemberEntityTable::name()}, [](SqlConnection& connection) {
        // The own user is counted if the group has a row for them. A group without member rows has
        // no entry at all, rather than a count of 0.
        QHash<QString, int> counts;
        auto rows = connection.query("SELECT conference_id, COUNT(*) FROM "
            + ConferenceMemberEntityTable::name() + " GROUP BY conference_id");
        while (rows.next())
            counts.insert(rows.value<QString>(0), int(rows.value<qint64>(1)));
        return counts;
    });
}

static void saveInfo(SqlConnection& connection, const ConferenceInfo& info)
{
    // An unknown group is compared with an empty info, so any members it has count as a change.
    const auto stored = readInfo(connection, info.conferenceId).value_or(ConferenceInfo());
    if (stored.members != info.members) { // replaces all rows to keep their order
        ConferenceMemberEntityTable::remove(
            connection, "WHERE conference_id = ?", info.conferenceId);
        // For example, if [1, 2] becomes [1, 3, 2], inserting only 3 would put it last when the
        // rows are read by rowid.
        for (const ConferenceMember& member : info.members) {
            ConferenceMemberEntityTable::insert(connection,
                ConferenceMemberEntityCompanion{.userId = qint64(member.userId),
                    .conferenceId = info.conferenceId,
                    .isAdmin = member.isAdmin},
                OnConflict::replace);
        }
    }
    // The check for an empty id is needed for a new group whose numbers happen to equal those of
    // an empty info; it would never get its row otherwise. If nothing differs, nothing is written,
    // and a repeated packet leaves the watched tables untouched.
    const bool isNew = stored.conferenceId.isEmpty() || stored.sequenceNumber != info.sequenceNumber
        || stored.versionNumber != info.versionNumber;
    if (isNew) {
        ConferenceInfoEntityTable::insert(connection,
            ConferenceInfoEntityCompanion{.conferenceId = info.conferenceId,
                .sequenceNumber = info.sequenceNumber,
                .versionNumber = info.versionNumber},
            OnConflict::replace);
    }
}

Task<> ConferenceInfoLocalRepository::saveConferenceInfo(ConferenceInfo info)
{
    co_await m_database->writeWhenPossible(
        [info](SqlConnection& connection) { saveInfo(connection, info); });
}
