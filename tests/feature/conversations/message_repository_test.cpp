/*
 * Checks the rules by which the message repository stores sent, arrived and history messages,
 * using a fresh database per test. The helpers build messages that differ as little as possible,
 * so an expected order or read state can't come from an unrelated field. Results are read back
 * through separate queries, not through the repository under test.
 */
#include "await.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"
#include "first_of.h"

#include <QTest>

using namespace Qt::StringLiterals;

static const Interlocutor anna{.id = u"100"_s, .type = InterlocutorType::user};
static const Interlocutor group{.id = u"1a2b"_s, .type = InterlocutorType::conference};

// The text and the conversation id are derived from the arguments, so a message stored in the
// wrong chat or under a wrong id is noticed. The time is the same by default.
static ChatMessage content(const Interlocutor& interlocutor, const QString& id, int time = 1000)
{
    return {.interlocutor = interlocutor,
        .text = u"Text of "_s + id,
        .sequenceNumber = 5,
        .conversationId = u"c"_s + interlocutor.id,
        .messageId = id,
        .timestamp = QDateTime::fromSecsSinceEpoch(time),
        .attachments = {}};
}

// The sender is "100" even in the group, where it differs from the id of the chat.
static IncomingChatMessage incoming(
    const Interlocutor& interlocutor, const QString& id, bool isRead = false)
{
    return {content(interlocutor, id), u"100"_s, isRead};
}

class MessageRepositoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        // "12345" is the signed-in user, whose own read marks count in the test below.
        m_messages = std::make_shared<MessageRepository>(m_database, u"12345"_s);
    }

    void aConversationHoldsItsOwnMessagesInOrder()
    {
        auto first = incoming(anna, u"a1"_s);
        first.attachments = {{.content = u"https://example.com/cat.png"_s, .kind = PeekType::image},
            {.content = u"https://example.com/a"_s, .kind = PeekType::link}};
        const SentChatMessage second{content(anna, u"a2"_s)};
        const auto other = incoming(group, u"a3"_s);
        // Stored before the first message and with the same timestamp, yet expected after it:
        // neither the time nor the order of storing puts a1 before a2.
        await(m_messages->storeSentMessage(second));
        await(m_messages->storeArrivedMessages({first}));
        await(m_messages->storeArrivedMessages({other}));

        QCOMPARE(await(loadStoredMessages(m_database, anna)),
            (std::vector<StoredChatMessage>{first, second}));
        QCOMPARE(
            await(loadStoredMessages(m_database, group)), (std::vector<StoredChatMessage>{other}));
    }

    void aReadMessageStaysReadWhenItArrivesAgain()
    {
        await(m_messages->storeArrivedMessages({incoming(anna, u"a1"_s, true)}));
        // The second arrival is unread but must not reset the state, nor add a second row.
        await(m_messages->storeArrivedMessages({incoming(anna, u"a1"_s)}));
        QCOMPARE(await(isIncomingMessageRead(m_database, u"a1"_s)), true);
        // An unknown message has no read state, which is different from being unread.
        QCOMPARE(await(isIncomingMessageRead(m_database, u"a2"_s)), std::nullopt);
        QCOMPARE(await(loadStoredMessages(m_database, anna)).size(), 1u);
    }

    void aMessageThatArrivesIsReadWhenTheUsersMarkCoversIt()
    {
        // Lets a message arrive in the group as unread and returns the state it was stored with.
        const auto isRead = [&](const QString& id) {
            await(m_messages->storeArrivedMessages({incoming(group, id)}));
            return await(isIncomingMessageRead(m_database, id));
        };
        await(m_database->write([](SqlConnection& connection) {
            storeReadMarker(connection, {u"12345"_s, group, u"a2"_s, {}});
            // The mark of another user reaches further, to a9. If it counted too, a3 would wrongly
            // be read.
            storeReadMarker(connection, {u"100"_s, group, u"a9"_s, {}});
        }));
        auto ofHistory = incoming(group, u"a3"_s, true); // the history page arrived first
        // Unlike the message in the test above, this one was stored as part of the history, with
        // -1 as its sequence number, and its read flag doesn't survive the arrival.
        ofHistory.sequenceNumber = -1;
        await(storeHistoryMessages(m_database, {ofHistory}, {}));
        // The user's mark is at a2: a1 lies before it and is read, a3 lies after it and is not.
        QCOMPARE(isRead(u"a1"_s), true);
        QCOMPARE(isRead(u"a3"_s), false);
    }

    void aSentMessageIsStoredWholeOrNotAtAll()
    {
        SentChatMessage message{content(anna, u"a1"_s)};
        // The first attachment can be stored, the second has a kind that is refused. The failure
        // therefore comes when part of the message may already be written, and all of it must be
        // undone.
        message.attachments = {{.content = u"a"_s}, {.content = u"b"_s, .kind = PeekType(9)}};
        QVERIFY_THROWS_EXCEPTION(std::exception, await(m_messages->storeSentMessage(message)));
        QCOMPARE(await(loadStoredMessages(m_database, anna)).size(), 0u);
    }

private:
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
};

QTEST_GUILESS_MAIN(MessageRepositoryTest)
#include "message_repository_test.moc"
