#include "feature/conversations/domain/message_draft_repository.h"

#include "core/database/tables/chat_tables.h"
#include "core/database/tables/message_tables.h"
#include "feature/conversations/domain/refused_texts.h"

#include <QStringList>

void storeRefusedText(SqlConnection& connection, const RefusedText& refused)
{
    RefusedTextEntityTable::insert(connection,
        RefusedTextEntityCompanion{
            .interlocutor = refused.interlocutor,
            .message = refused.text,
            .writtenAt = refused.writtenAt,
            .isByStrangerRule = refused.isByStrangerRule,
        });
}

static void storeDraft(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& text)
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
    return m_database->read([=](SqlConnection& connection) {
        return connection
            .first<QString>(
                "SELECT message FROM message_draft_entity WHERE interlocutor = ?", interlocutor)
            .value_or(QString());
    });
}

Task<> MessageDraftRepository::saveDraft(Interlocutor interlocutor, QString text)
{
    return m_database->write(
        [=](SqlConnection& connection) { storeDraft(connection, interlocutor, text); });
}

WatchedQuery<qint64> MessageDraftRepository::watchRefusedTexts(Interlocutor interlocutor)
{
    return m_database->watch({RefusedTextEntityTable::name()}, [=](SqlConnection& connection) {
        return connection
            .first<qint64>(
                "SELECT COUNT(*) FROM refused_text_entity WHERE interlocutor = ?", interlocutor)
            .value_or(0);
    });
}

Task<ReturnedTexts> MessageDraftRepository::takeBackRefusedTexts(
    Interlocutor interlocutor, QString typedSince)
{
    return m_database->write([=](SqlConnection& connection) {
        ReturnedTexts returned;
        QStringList texts;
        for (const auto& row : RefusedTextEntityTable::select(
                 connection, "WHERE interlocutor = ? ORDER BY written_at, id", interlocutor)) {
            texts.append(row.message);
            returned.areByStrangerRule |= row.isByStrangerRule;
        }
        returned.text = texts.join(u'\n');
        RefusedTextEntityTable::remove(connection, "WHERE interlocutor = ?", interlocutor);
        if (!typedSince.isEmpty())
            texts.append(typedSince);
        storeDraft(connection, interlocutor, texts.join(u'\n'));
        return returned;
    });
}
