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
    return m_database->read(
        [=](SqlConnection& connection) { return draftOf(interlocutor, connection); });
}

Task<> MessageDraftRepository::saveDraft(
    Interlocutor interlocutor, QString text, qint64 lastReturnedId)
{
    return m_database->write([=](SqlConnection& connection) {
        RefusedTextEntityTable::remove(
            connection, "WHERE interlocutor = ? AND id <= ?", interlocutor, lastReturnedId);
        storeDraft(interlocutor, text, connection);
    });
}

Task<> MessageDraftRepository::addToDraft(Interlocutor interlocutor, QString text)
{
    return m_database->write([=](SqlConnection& connection) {
        storeDraft(interlocutor, draftOf(interlocutor, connection) + text, connection);
    });
}

WatchedQuery<std::vector<RefusedText>> MessageDraftRepository::watchRefusedTexts(
    Interlocutor interlocutor)
{
    return m_database->watch({RefusedTextEntityTable::name()}, [=](SqlConnection& connection) {
        std::vector<RefusedText> texts;
        for (const auto& row : RefusedTextEntityTable::select(
                 connection, "WHERE interlocutor = ? ORDER BY written_at, id", interlocutor)) {
            texts.push_back(
                {row.interlocutor, row.message, row.writtenAt, row.isByStrangerRule, row.id});
        }
        return texts;
    });
}
