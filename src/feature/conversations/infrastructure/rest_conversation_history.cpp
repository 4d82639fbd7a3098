#include "feature/conversations/infrastructure/rest_conversation_history.h"

#include "feature/conversations/infrastructure/history_replies.h"

using namespace Qt::StringLiterals;

static FormFields interlocutorFields(const Interlocutor& interlocutor)
{
    return {{u"interlocutorType"_s, QString::number(int(interlocutor.type))},
        {u"interlocutorID"_s, interlocutor.id}};
}

Task<ApiResult<LastMessagesResult>> RestConversationHistory::fetchLastMessages(
    Interlocutor interlocutor, std::optional<HistoryReference> reference,
    HistoryDirection direction)
{
    ApiRequest request{.method = "GET",
        .path = path(u"lastMessages"_s),
        .query = interlocutorFields(interlocutor)};
    request.query += FormFields{{u"minCount"_s, u"10"_s}, {u"maxCount"_s, u"20"_s},
        {u"stripHtml"_s, u"true"_s}, {u"getAttachments"_s, u"true"_s}};
    if (reference) {
        request.query += FormFields{{u"referenceQvMessageID"_s, reference->messageId},
            {u"referenceConversationID"_s, reference->conversationId}};
    }
    if (direction == HistoryDirection::newer)
        request.query += {u"reverseOrder"_s, u"true"_s};
    co_return co_await m_history.send(request, [user = m_userNumber](const QJsonObject& result) {
        return readLastMessages(result, user);
    });
}

Task<ApiResult<LastConversationList>> RestConversationHistory::fetchRemoteLastConversations()
{
    const ApiRequest request{.method = "GET", .path = path(u"lastConversations"_s)};
    co_return co_await m_lastConversations.send(request, readLastConversations);
}

Task<ApiResult<>> RestConversationHistory::removeLastConversationEntry(Interlocutor interlocutor)
{
    const ApiRequest request{.method = "DELETE",
        .path = path(u"lastConversation"_s),
        .query = interlocutorFields(interlocutor)};
    const auto reply = co_await m_lastConversations.send(request);
    co_return reply.mapValue([](const HttpReply&) { });
}

Task<ApiResult<>> RestConversationHistory::removeConversationHistory(Interlocutor interlocutor)
{
    const ApiRequest request{.method = "DELETE",
        .path = path(u"interlocutors"_s),
        .query = interlocutorFields(interlocutor)};
    const auto reply = co_await m_history.send(request);
    co_return reply.mapValue([](const HttpReply&) { });
}
