/*
 * Feeds server packets into a fake client and checks what the tracker and the session handlers
 * publish, store and send back. Incoming packets come out as events of the tracker's streams,
 * which Published records, and outgoing ones pile up in the client's sent list. Many ids are
 * numbers in packets but lower-case hexadecimal strings elsewhere, so several checks cover that
 * conversion. Storing is asynchronous, hence the tests with a database poll for the result, while
 * the others compare at once. A table of links at the end covers the classification of
 * attachments.
 */
#include "fakes/fake_clock.h"
#include "fakes/fake_qv_client.h"
#include "fakes/settle.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/attachment_links.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"
#include "full_disk.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

// The same user in two forms: packets carry the id together with its type, chats carry the id with
// the kind of interlocutor.
const ProtocolUserId jan{SignInIdentityType::numerical, u"67890"_s};
const Interlocutor janChat{u"67890"_s, InterlocutorType::user};
// Corresponds to the conference number 0x1A2B in the packets below.
const Interlocutor groupChat{u"1a2b"_s, InterlocutorType::conference};
// The read mark test passes the same 1'700'000'000 seconds as a plain number and expects this time
// back.
const QDateTime noon = QDateTime::fromSecsSinceEpoch(1'700'000'000);

// Collects the events of a stream.
template <class T>
struct Published {
    // The callback captures this, so an object must stay where it was constructed as long as it is
    // subscribed.
    explicit Published(const Stream<T>& stream)
        : subscription(stream.subscribe([this](const T& event) { events.push_back(event); }))
    {
    }
    // Declared before the subscription, so the vector exists before the first event can arrive and
    // is destroyed after the subscription has ended.
    std::vector<T> events;
    Subscription subscription;
};

} // namespace

class MessageAckTrackerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test calls this before each test function and each data row, so sent starts empty and
    // at(0) is the first packet of that test.
    void init()
    {
        m_client = std::make_shared<FakeQVClient>();
        m_acknowledgements = std::make_shared<Acknowledgements>(m_client);
        m_tracker = std::make_shared<MessageAckTracker>(m_client, m_acknowledgements);
    }

    void textsAreSentToUsersAndGroups()
    {
        m_tracker->sendText({janChat, u"hi"_s, 3, noon});
        m_tracker->sendText({groupChat, u"all"_s, 4, noon});
        const QList classes{QVTextMessageClass::messageClassMsg};
        // The chat's id consists of digits, so the receiver is addressed as a numerical id.
        QCOMPARE(std::get<CliTextGenericPacket>(m_client->sent.at(0)),
            (CliTextGenericPacket{jan, 3, classes, u"hi"_s}));
        // The group's id "1a2b" is parsed as hexadecimal and sent as the number 0x1A2B.
        QCOMPARE(std::get<CliConferenceTextGenericPacket>(m_client->sent.at(1)),
            (CliConferenceTextGenericPacket{4, classes, 0x1A2B, u"all"_s}));
    }

    void onlyAcknowledgementsOfTextsAreReported()
    {
        const Published acknowledgements(m_tracker->acknowledgements);
        // Both packets have the same sequence number and differ just in their type, so the type
        // alone decides whether an event is published.
        const auto receive = [&](QVAcknowledgeType type) {
            m_client->receive(QVServerAcknowledgeMessage{.ackType = type,
                .seqNumber = 1,
                .timestamp = noon,
                .conversationId = 0x8000000000000001});
        };
        receive(QVAcknowledgeType::ackTypeErrorMessage); // doesn't belong to a text
        receive(QVAcknowledgeType::ackTypeConferenceMessage);
        // The conversation id has its highest bit set and would be negative as a signed 64-bit
        // number; it must come out as unsigned hexadecimal. The message id was not set in the
        // packet and becomes "0".
        QCOMPARE(acknowledgements.events,
            (std::vector<SentMessageAck>{
                {InterlocutorType::conference, 1, noon, u"8000000000000001"_s, u"0"_s, {}}}));
    }

    void incomingTextsAreAcknowledgedByTheirKind()
    {
        const Published texts(m_tracker->incomingTexts);
        m_client->receive(QVServerTextMessage{.sender = jan,
            .seqNumber = 9,
            .timestamp = noon,
            .text = u"cześć"_s,
            .messageId = 0x1000000000000002,
            .attachments = {{1, u"https://x.pl/a.jpg"_s}}});
        m_client->receive(QVServerConferenceTextMessage{
            .sender = jan, .seqNumber = 10, .timestamp = noon, .conferenceId = 0x1A2B});
        QCOMPARE(texts.events.size(), 2);
        // The message id needs more than the 53 bits of a double's mantissa, so the final 2
        // survives only if the number stays an integer. The missing conversation id becomes "0".
        QCOMPARE(texts.events.at(0),
            (IncomingChatMessage{{janChat, u"cześć"_s, 9, u"0"_s, u"1000000000000002"_s, noon,
                                     {{u"https://x.pl/a.jpg"_s, PeekType::image}}},
                u"67890"_s}));
        // The chat of a conference text is the conference, not jan, who sent it.
        QCOMPARE(texts.events.at(1).interlocutor, groupChat);

        for (const IncomingChatMessage& text : texts.events)
            m_tracker->acknowledge(text);
        // The whole list is compared, which also shows that publishing the texts sent nothing: the
        // acknowledgements come from the two calls above. The type follows the kind of chat, 9 for
        // the user and 10 for the group.
        QCOMPARE(m_client->sent,
            (std::vector<ClientPacket>{
                CliAckGenericPacket{QVAcknowledgeType::ackTypeTextMessage, 9},
                CliAckGenericPacket{QVAcknowledgeType::ackTypeConferenceMessage, 10}}));
    }

    void textsAreStoredAndThenAcknowledged()
    {
        const std::shared_ptr<LocalDatabase> database = await(LocalDatabase::open({}, {}));
        const auto messages = std::make_shared<MessageRepository>(database);
        const auto conversations = std::make_shared<LastConversationDao>(database);
        const auto clock = std::make_shared<FakeClock>();
        const auto texts = std::make_shared<ArrivingTexts>(m_client, m_tracker, messages, clock);
        // Calling a handler returns its subscription. The handlers themselves are temporaries that
        // are gone after this statement, so the array is what keeps them working until the end of
        // the test.
        const Subscription handlers[]{
            IncomingMessageHandler{m_tracker, texts}(),
            ForwardedMessageHandler{m_tracker, texts}(),
            ArchiveEntryAckHandler{m_client, m_acknowledgements}(),
            ServerEventAckHandler{m_client, m_acknowledgements}(),
        };
        m_client->receive(
            QVServerTextMessage{.sender = jan, .seqNumber = 9, .timestamp = noon, .messageId = 1});
        m_client->receive(QVServerConferenceForwardedTextMessage{
            .conferenceId = 0x1A2B, .seqNumber = 10, .timestamp = noon, .messageId = 2});
        // No acknowledgement may go out before the text is stored. Storing needs the event loop,
        // which runs only in the polling check that follows.
        QVERIFY(m_client->sent.empty());
        QTRY_COMPARE(m_client->sent,
            (std::vector<ClientPacket>{
                CliAckGenericPacket{QVAcknowledgeType::ackTypeTextMessage, 9},
                CliAckGenericPacket{QVAcknowledgeType::ackTypeConferenceMessage, 10}}));

        // Archive entries and server events are not stored first, so their acknowledgements are
        // expected at once, without polling.
        m_client->receive(QVArchiveEntryMessage{1, 12});
        QCOMPARE(std::get<CliAckGenericPacket>(m_client->sent.back()),
            (CliAckGenericPacket{QVAcknowledgeType::ackTypeArchiveEntryMessage, 12}));
        m_client->receive(QVServerEventGenericMessage{.seq = 5});
        QCOMPARE(std::get<CliAckGenericPacket>(m_client->sent.back()),
            (CliAckGenericPacket{QVAcknowledgeType::ackTypeSrvEventMessage, 5}));
        // Each text went to its own chat, and each of the two chats also got an entry among the
        // last conversations.
        QCOMPARE(await(loadStoredMessages(database, janChat)).size(), 1);
        QCOMPARE(await(loadStoredMessages(database, groupChat)).size(), 1);
        QCOMPARE(await(conversations->readLocalLastConversations()).size(), 2);

        const size_t sent = m_client->sent.size();
        m_client->receive(
            QVServerTextMessage{.sender = jan, .seqNumber = 13, .timestamp = noon, .messageId = 4});
        // The connection changes between the arrival of the text and the end of its storing. The
        // text is kept, but its acknowledgement must be dropped, since it would confirm a
        // different text to the server.
        m_client->reconnectNow(); // on the new connection, 13 is the number of another text
        QTRY_COMPARE(await(loadStoredMessages(database, janChat)).size(), 2);
        QCOMPARE(m_client->sent.size(), sent);

        await(database->close()); // nothing can be stored any more
        m_client->receive(QVServerTextMessage{.sender = jan, .seqNumber = 14});
        QVERIFY_THROWS_EXCEPTION(
            DatabaseError, settle(*database)); // storing the text has failed, too
        // A text that could not be stored stays unacknowledged.
        QCOMPARE(m_client->sent.size(), sent);
    }

    void textsWaitForFreeDiskSpace()
    {
        // Declared before the database, so the folder is removed after the local database pointer
        // is released.
        const QTemporaryDir folder;
        const std::shared_ptr<LocalDatabase> database
            = await(LocalDatabase::open(folder.filePath(u"user.sqlite"_s), u"password"_s));
        const auto messages = std::make_shared<MessageRepository>(database);
        const auto clock = std::make_shared<FakeClock>();
        const auto texts = std::make_shared<ArrivingTexts>(m_client, m_tracker, messages, clock);
        const Subscription received = IncomingMessageHandler{m_tracker, texts}();
        const auto groups = std::make_shared<ConferenceInfoLocalRepository>(
            database, std::make_shared<SignedInUser>(12345));
        {
            const FullDisk full(0);
            m_client->receive(QVServerTextMessage{
                .sender = jan, .seqNumber = 9, .timestamp = noon, .messageId = 1});
            // The failed attempt to store the text is what turns the database unwritable, so this
            // also waits until that attempt was made.
            QTRY_VERIFY(!database->isWritable.value());
            // Started while nothing can be written. The result is dropped here, and the last check
            // of the test shows that the change was still made later.
            std::ignore = groups->saveConferenceInfo({.conferenceId = u"1a2b"_s, .members = {{7}}});
            settle(*database);
        }
        // Counted after the disk has space again but before the clock moves, so the
        // acknowledgement is tied to the retry after ten seconds.
        const size_t before = m_client->sent.size();
        clock->advance(10s);
        QTRY_COMPARE(m_client->sent.size(), before + 1);
        QCOMPARE(await(loadStoredMessages(database, janChat)).size(), 1);
        QVERIFY(database->isWritable.value());
        // The group's data, whose saving began on the full disk, has arrived as well.
        QCOMPARE(await(groups->getConferenceInfoById(u"1a2b"_s))->members.size(), 1);
    }

    // An error contains its own sequence number and that of the refused text.
    void rejectionsContainTheNumberOfTheirText()
    {
        const Published rejections(m_tracker->rejections);
        const Subscription handler = ServerErrorHandler{m_tracker}();
        m_client->receive(QVServerErrorMessage{.seq = 77,
            .messageSeq = 3,
            .errorType = ServerErrorType::violatedBilateralAcquaintance});
        // The event keeps both numbers, 77 of the error and 3 of the text. The flag is true
        // because the error type is the violated acquaintance rule.
        QCOMPARE(rejections.events, (std::vector<MessageRejected>{{77, 3, true}}));
        // The acknowledgement must carry 77, the number of the error itself; 3 would refer to the
        // text.
        QCOMPARE(std::get<CliAckGenericPacket>(m_client->sent.at(0)),
            (CliAckGenericPacket{QVAcknowledgeType::ackTypeErrorMessage, 77}));
    }

    void readMarksBelongToConversations()
    {
        const Published markers(m_tracker->readMarkers);
        const Published forwarded(m_tracker->forwardedReads);
        const InterlocutorAddress group{
            .kind = InterlocutorAddressKind::conferenceId, .conferenceId = u"1a2b"_s};
        // The id 0xAB becomes "ab" and the seconds become a date.
        m_client->receive(QVServerMessageReadMessage{0xAB, jan, group, 1'700'000'000});
        // An interlocutor given by phone number can't be assigned to a chat here, so this packet
        // must not produce a marker.
        m_client->receive(
            QVServerMessageReadMessage{1, jan, {.kind = InterlocutorAddressKind::phoneNumber}, 1});
        m_client->receive(QVServerForwardedMessageReadMessage{u"cd"_s, group});
        QCOMPARE(markers.events,
            (std::vector<MessageReadMarker>{{u"67890"_s, groupChat, u"ab"_s, noon}}));
        QCOMPARE(forwarded.events, (std::vector<ForwardedReadNotice>{{groupChat, u"cd"_s}}));

        m_tracker->sendMessageRead(u"ab"_s, groupChat);
        // This is the first packet sent, so receiving the read marks above caused no reply.
        QCOMPARE(std::get<CliMessageReadPacket>(m_client->sent.at(0)),
            (CliMessageReadPacket{QVAcknowledgeType::ackTypeConferenceMessage, u"ab"_s, group}));
        // The type of the user id is derived from its text: digits give a numerical id, an e-mail
        // address an alphanumerical one.
        for (const auto& [id, type] : {std::pair(u"67890"_s, SignInIdentityType::numerical),
                 std::pair(u"jan@firma.pl"_s, SignInIdentityType::alphanumerical)}) {
            m_tracker->sendMessageRead(u"ab"_s, {id, InterlocutorType::user});
            QCOMPARE(std::get<CliMessageReadPacket>(m_client->sent.back()).interlocutor.userId,
                (ProtocolUserId{type, id}));
        }
    }

    void linksAreClassifiedByTheirText_data()
    {
        QTest::addColumn<QString>("link");
        QTest::addColumn<PeekType>("kind");
        QTest::addColumn<QString>("content");

        // Without a content argument, the link is expected to come back unchanged. The link also
        // serves as the name of its row.
        const auto add = [](const char* link, PeekType kind, const char* content = nullptr) {
            QTest::newRow(link) << QString::fromLatin1(link) << kind
                                << QString::fromLatin1(content ? content : link);
        };
        // The extension is recognised regardless of case.
        add("https://x.pl/photo.JPG", PeekType::image);
        // The query after the extension is ignored, whereas in the next row the path and query
        // alone make a video without any extension.
        add("https://x.pl/clip.mp4?t=1", PeekType::video);
        add("https://x.pl/watch?v=1", PeekType::video);
        add("https://x.pl/page.html", PeekType::link);
        add("https://x.pl/report.pdf", PeekType::file);
        add("https://x.pl/about", PeekType::link);
        // The ending of a bare host must not be taken for a file extension.
        add("https://x.pl", PeekType::link);
        add("www.example.com", PeekType::link, "https://www.example.com");
        add("www.example.xyz", PeekType::file);
        add("word", PeekType::unknown);
        add("", PeekType::unknown);
    }

    void linksAreClassifiedByTheirText()
    {
        QFETCH(QString, link);
        QFETCH(PeekType, kind);
        QFETCH(QString, content);
        QCOMPARE(classifyAttachmentLink(link), (MessageAttachment{content, kind}));
    }

private:
    // All three objects share this client, so packets sent by the tracker and by the
    // acknowledgements end up in one list, in the order of sending.
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<Acknowledgements> m_acknowledgements;
    std::shared_ptr<MessageAckTracker> m_tracker;
};

QTEST_GUILESS_MAIN(MessageAckTrackerTest)
#include "message_ack_tracker_test.moc"
