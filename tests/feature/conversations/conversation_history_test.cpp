/*
 * Checks how RestConversationHistory turns calls into requests and the server's JSON into domain
 * objects. Each test sets a reply in a fake transport, awaits a call and compares the returned
 * value, and mostly also the URL that the transport has recorded. The replies mix usable records
 * with unknown types, null content and ids in varying notation, since such records are skipped and
 * such ids are normalized. The signed-in user is 7, which decides whether a message counts as sent
 * or received.
 */
#include "await.h"
#include "fakes/fake_http_transport.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"

#include <QTest>
#include <QUrlQuery>

using namespace Qt::StringLiterals;

class ConversationHistoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Two of the four messages remain: 1B has an unknown type and 01D has no content. The
    // conversation of type 9 is skipped too. The rest is sorted with the oldest first, although
    // the server lists 1C before 1A. Ids are put in lower case without leading zeros, so "00AB"
    // becomes "ab".
    void aPageIsConvertedToTheFormatOfPackets()
    {
        m_services->reply = HttpReply{.status = 200, .body = R"({"result":{"conversations":[
            {"conversationID":"00AB","interlocutorType":2,"interlocutorID":"0C","messages":[
                {"qvMessageID":"1C","messageType":2,"sentTime":30,"senderType":1,"senderID":"7","content":"z"},
                {"qvMessageID":"1A","messageType":2,"sentTime":10,"senderType":1,"senderID":"5","content":"a"},
                {"qvMessageID":"1B","messageType":99,"sentTime":20,"senderType":1,"senderID":"5","content":"?"},
                {"qvMessageID":"01D","messageType":5,"sentTime":40,"senderType":1,"senderID":"5","content":null}]},
            {"conversationID":"1","interlocutorType":9,"interlocutorID":"1","messages":[]}],
            "attachments":[{"attachmentID":"1","qvMessageID":"1a","conversationID":"ab",
                "interlocutorType":2,"interlocutorID":"c","attachmentType":"image","content":"l"}]}})"};

        const Interlocutor group{u"c"_s, InterlocutorType::conference};
        const auto page = await(m_history->fetchLastMessages(
            group, HistoryReference{u"1e"_s, u"ab"_s}, HistoryDirection::newer));

        const auto message = [&](const QString& text, const QString& id, int second) {
            return ChatMessage{.interlocutor = group,
                .text = text,
                .conversationId = u"ab"_s,
                .messageId = id,
                .timestamp = QDateTime::fromSecsSinceEpoch(second)};
        };
        // Sender 5 isn't the user, so this message is a received one, and it counts as read. The
        // message from 7 becomes a SentChatMessage.
        IncomingChatMessage received{message(u"a"_s, u"1a"_s, 10), u"5"_s, true};
        // Attachments come in a list of their own and are joined to their message by id. The
        // normalized form is needed for this, as the reply has "1a" in one place and "1A" in the
        // other.
        received.attachments = {{u"l"_s, PeekType::image}};
        QVERIFY(page);
        QCOMPARE(page->messages,
            (QList<StoredChatMessage>{received, SentChatMessage{message(u"z"_s, u"1c"_s, 30)}}));
        // The references include entries that can't be shown.
        QCOMPARE(page->newest, (HistoryReference{u"1d"_s, u"ab"_s}));
        // The oldest entry is also a visible message, while the newest, 1d, was skipped. Since it
        // is still the reference, a request for newer messages can continue after it.
        QCOMPARE(page->oldest, (HistoryReference{u"1a"_s, u"ab"_s}));

        const QUrl requested = m_services->requests.back().url;
        QCOMPARE(requested.path(), u"/lastMessages/user,7"_s);
        // The direction `newer` is sent as reverseOrder=true, and the reference needs both the
        // message and its conversation.
        QCOMPARE(requested.query(),
            u"interlocutorType=2&interlocutorID=c&minCount=10&maxCount=20&stripHtml=true"
            "&getAttachments=true&referenceQvMessageID=1e&referenceConversationID=ab"
            "&reverseOrder=true"_s);
    }

    // The maximum is halved and rounded down after each refusal: 20, 10, 5, 2, 1. The call fails
    // when even one message is too large, so the attempts come to an end.
    void aPageThatIsTooLargeIsRequestedWithFewerMessages()
    {
        // All test functions share one transport, so requests of earlier tests would otherwise be
        // counted here.
        m_services->requests.clear();
        m_services->reply = HttpReply{.status = HttpReply::tooLarge};
        QVERIFY(!await(m_history->fetchLastMessages({u"5"_s}, {}, {})));
        QStringList counts;
        for (const HttpRequest& request : m_services->requests)
            counts.append(QUrlQuery(request.url).queryItemValue(u"maxCount"_s));
        QCOMPARE(counts, (QStringList{u"20"_s, u"10"_s, u"5"_s, u"2"_s, u"1"_s}));
    }

    void recordsOfUnknownTypeAreSkipped()
    {
        m_services->reply = HttpReply{.status = 200, .body = R"({"result":{"conversations":[
            {"conversationID":"1","interlocutorID":"5","interlocutorType":3,"lastMessageTime":1},
            {"conversationID":"0F","interlocutorID":"AB","interlocutorType":2,"lastMessageTime":2},
            {"conversationID":"2","interlocutorID":"05","interlocutorType":1,"lastMessageTime":0}
        ]}})"};
        const auto conversations = await(m_history->fetchRemoteLastConversations());
        QVERIFY(conversations);
        // Type 3 is skipped. The ids of conversations and conferences are normalized, "0F" to "f"
        // and "AB" to "ab", but the user id "05" stays as it is. A time of 0 is valid and means
        // the start of the epoch.
        QCOMPARE(*conversations,
            (LastConversationList{
                {u"f"_s, {u"ab"_s, InterlocutorType::conference}, QDateTime::fromSecsSinceEpoch(2)},
                {u"2"_s, {u"05"_s, InterlocutorType::user}, QDateTime::fromSecsSinceEpoch(0)}}));
    }

    void searchResultsAreSortedNewestFirst()
    {
        m_services->reply
            = HttpReply{.status = 200, .body = R"({"result":{"status":0,"conversations":[
            {"conversationID":"0A","interlocutorType":1,"interlocutorID":"5","messages":[
                {"qvMessageID":"01","sentTime":10,"senderID":"5","content":"old"},
                {"qvMessageID":"02","sentTime":30,"senderID":"7","content":"new"}]},
            {"conversationID":"0B","interlocutorType":2,"interlocutorID":"0C","messages":[
                {"qvMessageID":"03","sentTime":30,"senderID":"9","content":"newest"}]}]}})"};
        const QDateTime begin(QDate(2026, 3, 1), QTime(0, 0));
        const auto hits = await(m_history->searchMessages(u"a&b"_s, {.begin = begin, .end = {}}));
        QVERIFY(hits);
        QStringList found;
        for (const MessageSearchHit& hit : *hits)
            found.append(hit.interlocutor.id + u' ' + hit.messageId + u' ' + hit.content);
        // The order applies across conversations. Messages 2 and 3 have the same time, 30, and 3
        // comes first.
        QCOMPARE(found, (QStringList{u"c 3 newest"_s, u"5 2 new"_s, u"5 1 old"_s}));
        // The "&" of the text must be encoded, or it would begin a new parameter. The timespan has
        // no end, so no endTime is sent.
        QCOMPARE(m_services->requests.back().url.query(QUrl::FullyEncoded),
            u"pattern=a%26b&stripHtml=true&messages=true&attachments=false"
            "&beginTime=2026-03-01T00%3A00%3A00.000"_s);

        // The HTTP status is still 200. The result has a status of its own, and 1 makes the search
        // fail where an empty list would look like a search without hits.
        m_services->reply->body = R"({"result":{"status":1,"conversations":[]}})";
        QVERIFY(!await(m_history->searchMessages(u"a"_s, {})));
    }

    void summariesOfAllPagesAreRead()
    {
        m_services->reply = HttpReply{.status = 200, .body = R"({"result":{"conversationsInfo":[
            {"conversations":[{"conversationID":"0A","interlocutorType":1,"interlocutorID":"5",
                "beginTime":10,"contentPreview":"hej"}]},
            {"conversations":[{"conversationID":"0B","interlocutorType":7,"interlocutorID":"5"},
                {"conversationID":"0C","interlocutorType":2,"interlocutorID":"AB",
                "beginTime":5,"contentPreview":""}]}]}})"};
        const QDateTime end(QDate(2026, 3, 1), QTime(23, 59, 59));
        const auto summaries = await(m_history->fetchConversationSummaries({{}, end}));
        QVERIFY(summaries);
        // The conversations of both pages form one list in the server's order. The record of type
        // 7 is skipped, and an empty preview is kept as an empty text.
        QCOMPARE(*summaries,
            (QList<ConversationSummary>{{{u"5"_s, InterlocutorType::user}, u"a"_s,
                                            QDateTime::fromSecsSinceEpoch(10), u"hej"_s},
                {{u"ab"_s, InterlocutorType::conference}, u"c"_s, QDateTime::fromSecsSinceEpoch(5),
                    QString()}}));
        // Date and time are separated by a space here, encoded as %20, while the search uses a
        // "T".
        QCOMPARE(m_services->requests.back().url.query(QUrl::FullyEncoded),
            u"limit=5000&endTime=2026-03-01%2023%3A59%3A59.000"_s);
    }

    void aRemovalNeedsOnlyASuccessStatus()
    {
        const Interlocutor person{u"5"_s, InterlocutorType::user};
        // A reply with status 204 has no body, so the removal must not depend on parsing one.
        m_services->reply = HttpReply{.status = 204, .body = {}};
        QVERIFY(await(m_history->removeLastConversationEntry(person)));
        QCOMPARE(m_services->requests.back().method, "DELETE");
        QCOMPARE(m_services->requests.back().url,
            QUrl(
                u"http://service.test/lastConversation/user,7?interlocutorType=1&interlocutorID=5"_s));
        m_services->reply->status = 404;
        QVERIFY(!await(m_history->removeConversationHistory(person)));
        QCOMPARE(m_services->requests.back().url.path(), u"/interlocutors/user,7"_s);
    }

private:
    // Both clients use this transport, so all requests end up in one list. It has to be declared
    // before m_history, whose initializer uses it.
    std::shared_ptr<FakeHttpTransport> m_services = std::make_shared<FakeHttpTransport>();
    std::shared_ptr<RestConversationHistory> m_history = std::make_shared<RestConversationHistory>(
        7, fakeApiHttpClient(m_services), fakeApiHttpClient(m_services));
};

QTEST_GUILESS_MAIN(ConversationHistoryTest)
#include "conversation_history_test.moc"
