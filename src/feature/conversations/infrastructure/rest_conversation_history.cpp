/*
 * Turns each history operation into one REST request and converts the JSON reply with the
 * functions for history replies. Requests go through two clients: one for the list of last
 * conversations, the other for messages, search, summaries and the index. Only the loading of
 * messages repeats a request, with smaller pages when a reply is too large. The other operations
 * hand a failure straight to the caller.
 */
#include "feature/conversations/infrastructure/rest_conversation_history.h"

#include "feature/conversations/infrastructure/history_replies.h"

using namespace Qt::StringLiterals;

// The type is sent as the number of its enum value, so renumbering InterlocutorType would change
// the requests.
static FormFields interlocutorFields(const Interlocutor& interlocutor)
{
    return {{u"interlocutorType"_s, QString::number(int(interlocutor.type))},
        {u"interlocutorID"_s, interlocutor.id}};
}

Task<ApiResult<LastMessagesResult>> RestConversationHistory::fetchLastMessages(
    Interlocutor interlocutor, std::optional<HistoryReference> reference,
    HistoryDirection direction)
{
    // Halves the page while the reply is too large: 20, 10, 5, 2, 1. The reference stays the same,
    // so each attempt asks for messages from the same point.
    for (int count = 20;; count /= 2) {
        auto page = co_await fetchPage(interlocutor, reference, direction, count);
        const auto* failure = page ? nullptr : page.error().as<HttpFailure>();
        // Success, any other failure and the result for a single message end the loop; halving 1
        // would ask for 0 messages.
        if (count == 1 || !failure || failure->statusCode != HttpReply::tooLarge)
            co_return page;
    }
}

Task<ApiResult<LastMessagesResult>> RestConversationHistory::fetchPage(Interlocutor interlocutor,
    std::optional<HistoryReference> reference, HistoryDirection direction, int count)
{
    ApiRequest request{.method = "GET",
        .path = path(u"lastMessages"_s),
        .query = interlocutorFields(interlocutor)};
    // The minimum must not exceed the maximum: a count of 20 asks for 10 to 20 messages, a count
    // of 5 for exactly 5.
    request.query += FormFields{{u"minCount"_s, QString::number(std::min(count, 10))},
        {u"maxCount"_s, QString::number(count)}, {u"stripHtml"_s, u"true"_s},
        {u"getAttachments"_s, u"true"_s}};
    // Without a reference the request names no starting message.
    if (reference) {
        request.query += FormFields{{u"referenceQvMessageID"_s, reference->messageId},
            {u"referenceConversationID"_s, reference->conversationId}};
    }
    if (direction == HistoryDirection::newer)
        request.query += {u"reverseOrder"_s, u"true"_s};
    co_return co_await m_history.send(
        request, [user = m_userNumber, count](const QJsonObject& result) {
            LastMessagesResult page = readLastMessages(result, user);
            // Tells the caller the size that was really asked for, which is below 20 after a
            // retry. A page can be judged as full or short only against this number.
            page.requestedCount = count;
            return page;
        });
}

Task<ApiResult<LastConversationList>> RestConversationHistory::fetchRemoteLastConversations()
{
    const ApiRequest request{.method = "GET", .path = path(u"lastConversations"_s)};
    co_return co_await m_lastConversations.send(request, readLastConversations);
}

// `separator` is the character between date and time; each operation of the service expects a
// different one.
static void addTimespan(FormFields& query, const HistoryTimespan& timespan, QChar separator)
{
    // The quotes make the separator literal text in Qt's date format; an unquoted letter could be
    // read as a part of the format.
    const QString format = u"yyyy-MM-dd'%1'HH:mm:ss.zzz"_s.arg(separator);
    // A missing bound is left out, so the timespan stays open on that side. Times are sent in
    // local time and without an offset.
    if (timespan.begin)
        query.append({u"beginTime"_s, timespan.begin->toLocalTime().toString(format)});
    if (timespan.end)
        query.append({u"endTime"_s, timespan.end->toLocalTime().toString(format)});
}

Task<ApiResult<QList<MessageSearchHit>>> RestConversationHistory::searchMessages(
    QString text, HistoryTimespan timespan)
{
    ApiRequest request{.method = "GET",
        .path = path(u"search"_s),
        .query = {{u"pattern"_s, text}, {u"stripHtml"_s, u"true"_s}, {u"messages"_s, u"true"_s},
            {u"attachments"_s, u"false"_s}}};
    addTimespan(request.query, timespan, u'T');
    co_return co_await m_history.send(request, readSearchHits);
}

Task<ApiResult<QList<ConversationSummary>>> RestConversationHistory::fetchConversationSummaries(
    HistoryTimespan timespan)
{
    ApiRequest request{
        .method = "GET", .path = path(u"conversationsInfo"_s), .query = {{u"limit"_s, u"5000"_s}}};
    addTimespan(request.query, timespan, u' ');
    co_return co_await m_history.send(request, readSummaries);
}

Task<ApiResult<>> RestConversationHistory::requestHistoryIndex()
{
    const ApiRequest request{.method = "GET", .path = path(u"initIndex"_s)};
    const auto reply = co_await m_history.send(request);
    // Keeps only success or failure; the content of the reply isn't used.
    co_return reply.withoutValue();
}

// Removes the entry in the list only. The messages need removeConversationHistory, which in turn
// leaves the entry alone.
Task<ApiResult<>> RestConversationHistory::removeLastConversationEntry(Interlocutor interlocutor)
{
    const ApiRequest request{.method = "DELETE",
        .path = path(u"lastConversation"_s),
        .query = interlocutorFields(interlocutor)};
    const auto reply = co_await m_lastConversations.send(request);
    co_return reply.withoutValue();
}

Task<ApiResult<>> RestConversationHistory::removeConversationHistory(Interlocutor interlocutor)
{
    const ApiRequest request{.method = "DELETE",
        .path = path(u"interlocutors"_s),
        .query = interlocutorFields(interlocutor)};
    const auto reply = co_await m_history.send(request);
    co_return reply.withoutValue();
}
