#pragma once

#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/infrastructure/message_rows.h"

// Fills the local database as if the user had opened all conversations: with 30 messages in each,
// and 50,000 in `longConversation`.

inline const Interlocutor longConversation{QStringLiteral("100000"), InterlocutorType::user};

// Returns the message that is `number` messages older than the conversation's last one. Its id is
// derived from its time, as in the local back end's large company.
inline StoredChatMessage messageBefore(
    const LastConversation& last, const QDateTime& newest, int number, int secondsBetween)
{
    static constexpr quint64 newestId = 0x1000000000000000 + 200'000;
    const QDateTime time = last.lastMessageTime.addSecs(-qint64{number} * secondsBetween);
    const ChatMessage content{.interlocutor = last.interlocutor,
        .text = QStringLiteral("A text of an ordinary length for such a conversation, number %1")
            .arg(number),
        .sequenceNumber = -1,
        .conversationId = last.conversationId,
        .messageId = QString::number(newestId - quint64(time.secsTo(newest) / 300), 16),
        .timestamp = time,
        .attachments = {}};
    if (number % 3 == 2)
        return SentChatMessage{content};
    const bool isUser = last.interlocutor.type == InterlocutorType::user;
    return IncomingChatMessage{
        content, isUser ? last.interlocutor.id : QStringLiteral("100001"), true};
}

inline Task<> storeMessages(std::shared_ptr<LocalDatabase> database)
{
    const LastConversationList conversations
        = co_await std::make_shared<LastConversationDao>(database)->readLocalLastConversations();
    QDateTime newest;
    for (const LastConversation& conversation : conversations)
        newest = std::max(newest, conversation.lastMessageTime);
    co_await database->write([=](SqlConnection& connection) {
        for (const LastConversation& conversation : conversations) {
            const bool isLong = conversation.interlocutor == longConversation;
            for (int i = 0; i < (isLong ? 50'000 : 30); ++i) {
                insertMissingMessages(connection,
                    {messageBefore(conversation, newest, i, isLong ? 1'200 : 2'000'000)});
            }
        }
    });
}
