/*
 * Publishes the state of each chat's transfers and notes in the database which chats have
 * unfinished uploads. set() updates the note and then the published value. The first call of
 * publisher() also starts takeCutOff(), which marks the chats noted by an earlier run as having a
 * failed upload.
 */
#include "feature/attachments/domain/transfer_news.h"

#include "core/database/tables/chat_tables.h"

// What a later start has to tell if this one ends now.
static bool isUnfinished(const TransferState& news)
{
    return news.uploads > 0 || news.hasFailedUpload;
}

Task<> TransferNews::takeCutOff()
{
    const auto chats = co_await m_database->read([](SqlConnection& connection) {
        QList<Interlocutor> found;
        for (const auto& row : UnfinishedUploadEntityTable::select(connection))
            found.append(row.interlocutor);
        return found;
    });
    for (const Interlocutor& chat : chats)
        change(chat, [](TransferState& news) { news.hasFailedUpload = true; });
}

static void store(SqlConnection& connection, const Interlocutor& chat, bool isUnfinished)
{
    if (isUnfinished) {
        // The row may exist already: takeCutOff() finds it, sets the failure, and set() then
        // inserts it once more.
        UnfinishedUploadEntityTable::insert(
            connection, UnfinishedUploadEntityCompanion{.interlocutor = chat}, OnConflict::ignore);
    } else {
        UnfinishedUploadEntityTable::remove(connection, "WHERE interlocutor = ?", chat);
    }
}

void TransferNews::set(const Interlocutor& chat, const TransferState& next)
{
    const ValuePublisher<TransferState> news = publisher(chat);
    // Writes only when the answer changes. Going from one upload to two writes nothing, and
    // neither does a last upload that fails, since the chat stays unfinished.
    if (isUnfinished(next) != isUnfinished(news.value())) {
        std::ignore = m_database->writeWhenPossible(
            [=](SqlConnection& connection) { store(connection, chat, isUnfinished(next)); });
    }
    news.set(next);
}

const ValuePublisher<TransferState>& TransferNews::publisher(const Interlocutor& chat)
{
    // The flag is set before the call, so that coming back here from takeCutOff() doesn't start it
    // again.
    if (!std::exchange(m_hasAsked, true))
        std::ignore = takeCutOff(); // which reads before anything of this session is stored
    for (const auto& [known, news] : m_news) {
        if (known == chat)
            return news;
    }
    return m_news.emplace_back(chat, ValuePublisher(TransferState())).second;
}
