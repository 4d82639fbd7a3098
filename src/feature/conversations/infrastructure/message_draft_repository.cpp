/*
 * Keeps one draft for each interlocutor, both in the database and, until its write is done, in
 * memory. Saving fills the memory copy before it waits for the database, and loading prefers that
 * copy, so a draft is found even while nothing can be written. Refused texts that went back into a
 * draft are deleted in the same write that stores the draft.
 */
#include "feature/conversations/domain/message_draft_repository.h"

#include "core/database/tables/chat_tables.h"
#include "core/database/tables/message_tables.h"

static QString draftOf(const Interlocutor& interlocutor, SqlConnection& connection)
{
    return connection
        .first<QString>(
            "SELECT message FROM message_draft_entity WHERE interlocutor = ?", interlocutor)
        .value_or(QString());
}

static void storeDraft(
    const Interlocutor& interlocutor, const QString& text, SqlConnection& connection)
{
    // An empty draft has no row, which draftOf reads back as empty text.
    if (text.isEmpty()) {
        MessageDraftEntityTable::remove(connection, "WHERE interlocutor = ?", interlocutor);
        return;
    }
    MessageDraftEntityTable::insert(connection,
        MessageDraftEntityCompanion{
            .message = text,
            .interlocutor = interlocutor,
            .timestamp = QDateTime::currentDateTime(),
        },
        OnConflict::replace);
}

Task<QString> MessageDraftRepository::loadDraft(Interlocutor interlocutor)
{
    const QString stored = co_await m_database->read(
        [=](SqlConnection& connection) { return draftOf(interlocutor, connection); });
    // Looked up after the wait, so that a draft saved during the read wins over the stored one.
    const auto newer = m_unsavedDrafts.constFind(interlocutor);
    co_return newer == m_unsavedDrafts.constEnd() ? stored : newer->text;
}

Task<> MessageDraftRepository::saveDraft(
    Interlocutor interlocutor, QString text, qint64 lastReturnedId)
{
    UnsavedDraft& newest = m_unsavedDrafts[interlocutor];
    const int change = ++m_changes;
    // The greater id is kept because an earlier save may still be waiting to delete its refused
    // texts. The reference isn't used after the wait below, during which other calls may change
    // the container.
    newest = {text, std::max(newest.lastReturnedId, lastReturnedId), change};
    co_await m_database->writeWhenPossible([=](SqlConnection& connection) {
        RefusedTextEntityTable::remove(
            connection, "WHERE interlocutor = ? AND id <= ?", interlocutor, lastReturnedId);
        storeDraft(interlocutor, text, connection);
    });
    // If save 1 is still waiting when save 2 replaces the entry, the entry has change 2 as save 1
    // ends, and stays until save 2 is written.
    if (m_unsavedDrafts.value(interlocutor).change == change)
        m_unsavedDrafts.remove(interlocutor);
}

Task<> MessageDraftRepository::addToDraft(Interlocutor interlocutor, QString text)
{
    // While writing is impossible, the text is joined in memory, where loadDraft finds it at once.
    // Otherwise reading and appending happen inside one write, based on the draft stored at that
    // moment.
    if (!m_database->isWritable.value()) {
        const QString draft = co_await loadDraft(interlocutor);
        co_return co_await saveDraft(interlocutor, draft + text);
    }
    co_await m_database->writeWhenPossible([=](SqlConnection& connection) {
        storeDraft(interlocutor, draftOf(interlocutor, connection) + text, connection);
    });
}

Task<> MessageDraftRepository::removeSentDraft(SentDraft draft)
{
    m_sentDrafts.publish(draft);
    // A draft that was edited after sending no longer equals the sent text and is kept.
    if (co_await loadDraft(draft.interlocutor) == draft.text)
        co_await saveDraft(draft.interlocutor, {});
}

WatchedQuery<std::vector<RefusedText>> MessageDraftRepository::watchRefusedTexts(
    Interlocutor interlocutor)
{
    // Taken once, when watching starts; it hides refused texts that are already in an unsaved
    // draft but not yet deleted.
    const qint64 lastReturnedId = m_unsavedDrafts.value(interlocutor).lastReturnedId;
    return m_database->watch({RefusedTextEntityTable::name()}, [=](SqlConnection& connection) {
        std::vector<RefusedText> texts;
        for (const auto& row : RefusedTextEntityTable::select(connection,
                 "WHERE interlocutor = ? AND id > ? ORDER BY written_at, id", interlocutor,
                 lastReturnedId)) {
            texts.push_back(
                {row.interlocutor, row.message, row.writtenAt, row.isByStrangerRule, row.id});
        }
        return texts;
    });
}
