/*
 * Stores chosen emoticons in a database table and watches that table, so each recorded choice
 * makes the query deliver up to 16 paths again, newest first.
 */
#include "feature/chat/domain/recent_emojis.h"

#include "core/database/tables/message_tables.h"

WatchedQuery<QStringList> WatchRecentEmojisUseCase::operator()() const
{
    return database->watch({RecentEmojiEntityTable::name()}, [](SqlConnection& connection) {
        QStringList paths;
        // Times are whole seconds, so rows of the same second are ordered by their id.
        for (const auto& row : RecentEmojiEntityTable::select(
                 connection, "ORDER BY created_at DESC, rowid DESC LIMIT 16"))
            paths.append(row.assetPath);
        return paths;
    });
}

Task<bool> RecordEmojiUseCase::operator()(const Emoticon& emoticon) const
{
    return database->writeWhenPossible([emoticon](SqlConnection& connection) {
        const QString path = emoticon.assetPath();
        // The old count is read before the insert, because replacing the row discards it. A stored
        // count of 4 becomes 5, and a path without a row starts at 1.
        const auto count = connection.first<qint64>(
            "SELECT count FROM recent_emoji_entity WHERE asset_path = ?", path);
        RecentEmojiEntityTable::insert(connection,
            RecentEmojiEntityCompanion{
                .assetPath = path,
                .name = emoticon.code.toString(),
                .value = emoticon.code.toString(),
                .count = count.value_or(0) + 1,
            },
            OnConflict::replace);
    });
}
