/*
 * Keeps written texts in the database until they are sent or refused, and recognises those that
 * arrived without an acknowledgement. storeNewestKnownId() has to run before sending, because
 * finishArrivedTexts() later considers only messages with a higher id. On a match, the message
 * from the history takes over the original text, and the unsent row is deleted.
 */
#include "feature/conversations/infrastructure/chats/pending_text_rows.h"

#include "feature/conversations/infrastructure/message_rows.h"

#include <QRegularExpression>

std::vector<UnsentTextEntityData> readUnsentTexts(SqlConnection& connection)
{
    return UnsentTextEntityTable::select(connection, "ORDER BY id");
}

void storeUnsentText(SqlConnection& connection, const PendingText& text)
{
    UnsentTextEntityTable::insert(connection,
        UnsentTextEntityData{.createdAt = text.writtenAt,
            .id = text.id,
            .message = text.text,
            .interlocutor = text.interlocutor});
}

// All given texts get the same bound. Another call for a text replaces its bound.
QString storeNewestKnownId(SqlConnection& connection, const QList<qint64>& ids)
{
    const QString newest = newestMessageId(connection).value_or(QStringLiteral(""));
    for (const qint64 id : ids)
        connection.execute(
            "UPDATE unsent_text_entity SET newest_known_id = ? WHERE id = ?", newest, id);
    return newest;
}

QDateTime earliestArrival(const QDateTime& writtenAt)
{
    // A text written at 12:00:00 can have arrived at 11:58:00 by the server's clock.
    return writtenAt.addSecs(-120);
}

void removeUnsentText(SqlConnection& connection, qint64 id)
{
    UnsentTextEntityTable::remove(connection, "WHERE id = ?", id);
}

void storeRefusedText(SqlConnection& connection, const RefusedText& refused)
{
    // Ids are based on the clock, which may have been set back since the program's last run.
    const qint64 next
        = connection.first<qint64>("SELECT IFNULL(MAX(id), 0) + 1 FROM refused_text_entity")
              .value_or(1);
    // If the highest stored id is 50, a text with id 40 is stored as 51, while one with id 60
    // keeps its id.
    RefusedTextEntityTable::insert(connection,
        RefusedTextEntityCompanion{
            .id = std::max(next, refused.id),
            .interlocutor = refused.interlocutor,
            .message = refused.text,
            .writtenAt = refused.writtenAt,
            .isByStrangerRule = refused.isByStrangerRule,
        });
}

// The history service removes markup, and text that looks like markup.
static QString withoutMarkup(QString text)
{
    // A match ends at the first closing bracket, so the words between two tags stay: "a <b>c</b>
    // d" becomes "a c d". The result serves only for comparing.
    static const QRegularExpression markup(QStringLiteral("<[^>]*>"));
    return text.remove(markup).simplified();
}

// The oldest sent message that can be this text: it comes from the history (sequence number -1) and
// isn't matched to another text yet.
static std::optional<SentMessageEntityData> findArrivedMessage(
    SqlConnection& connection, const UnsentTextEntityData& text)
{
    const auto candidates = SentMessageEntityTable::select(connection,
        "WHERE " + sentTo(text.interlocutor)
            + " AND sequence_number = -1 AND message_id > ? ORDER BY message_id",
        text.interlocutor.id, text.newestKnownId.value_or(QString()));
    const QString plainText = withoutMarkup(text.message);
    // Without a known id, any older message with the same text would match.
    const QDateTime earliest = text.newestKnownId == QStringLiteral("")
        ? earliestArrival(text.createdAt)
        : QDateTime::fromSecsSinceEpoch(0);
    const auto found = std::ranges::find_if(candidates, [&](const SentMessageEntityData& message) {
        // Where a known id already limits the candidates, the earliest time is the start of 1970
        // and the time check lets them through.
        return message.timestamp >= earliest
            && (message.message == text.message || withoutMarkup(message.message) == plainText);
    });
    return found == candidates.end() ? std::nullopt : std::optional(*found);
}

QList<qint64> finishArrivedTexts(
    SqlConnection& connection, const std::vector<UnsentTextEntityData>& texts)
{
    QList<qint64> ended;
    for (const UnsentTextEntityData& text : texts) {
        const auto message = findArrivedMessage(connection, text);
        // A text without a match stays unsent and is left out of the result.
        if (!message)
            continue;
        // The new sequence number takes the message out of the candidates before the next text is
        // searched. If two unsent texts say "ok" and the history has one "ok", only the first text
        // is finished. Storing the original text also brings back markup that the history removed.
        connection.execute("UPDATE sent_message_entity SET message = ?, sequence_number = 0 "
                           "WHERE conversation_id = ? AND message_id = ?",
            text.message, message->conversationId, message->messageId);
        removeUnsentText(connection, text.id);
        ended.append(text.id);
    }
    return ended;
}
