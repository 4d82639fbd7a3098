/*
 * Follows texts from writing to their acknowledgement, refusal or rediscovery in the history,
 * across lost connections, restarts and a full disk. StoredPendingTexts is driven through a fake
 * client, clock and history service; begin and end build and tear down one run of the program,
 * while the folder, clock and service survive between runs. After a reconnection, unacknowledged
 * texts are first looked up among stored messages and in the history, and sent again only if they
 * aren't found. Tests move the clock by hand and must let database work settle between steps,
 * since one step often starts the next.
 */
#include "await.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_history_service.h"
#include "fakes/fake_qv_client.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/chats/pending_text_rows.h"
#include "feature/conversations/infrastructure/chats/stored_chat_history.h"
#include "feature/conversations/infrastructure/chats/stored_pending_texts.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"
#include "full_disk.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// The id is numerical, as it is also used for the receiver of a forwarded text.
static const Interlocutor jan{u"67890"_s, InterlocutorType::user};
static const Interlocutor group{u"1a2b"_s, InterlocutorType::conference};

// A message that the user wrote to jan, as the server's history or the local database would
// contain it. The conversation "c" matches the 0xc of the forwarded text below.
static SentChatMessage own(const QString& id, const QString& text, const QDateTime& time)
{
    return {{.interlocutor = jan,
        .text = text,
        .conversationId = u"c"_s,
        .messageId = id,
        .timestamp = time,
        .attachments = {}}};
}

class PendingTextsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        // These three objects are created once per test and not in begin, so stored texts, elapsed
        // time and the server's history outlast a restart within a test.
        m_folder = std::make_unique<QTemporaryDir>();
        m_clock = std::make_shared<FakeClock>();
        m_service = std::make_shared<FakeHistoryService>();
        begin();
    }
    void cleanup() { end(); }

    void aTextIsShownStoredAndSent()
    {
        connect();
        m_texts->sendTextMessage(jan, u"cześć"_s);
        m_texts->sendTextMessage(group, u"all"_s);
        // Checked without waiting: a text is shown before it is sent or acknowledged.
        QCOMPARE(m_texts->pendingMessagesOf(jan).at(0).text, u"cześć");
        QTRY_COMPARE(sentTexts(), (QStringList{u"cześć"_s, u"all"_s}));

        acknowledge(0, u"c0"_s);
        // An acknowledged text moves from the pending texts to the stored messages. The group's
        // text has no acknowledgement yet and remains pending.
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        QCOMPARE(storedTexts(), QStringList(u"cześć"_s));
        QCOMPARE(m_texts->pendingMessagesOf(group).size(), 1);
    }

    void textsWrittenOfflineAreSentLaterInOrder()
    {
        for (const QString& text : {u"one"_s, u"two"_s})
            m_texts->sendTextMessage(jan, text);
        // The texts must come back from the database, since all objects that knew them are
        // replaced.
        end(); // the program is killed
        begin();
        m_texts->sendTextMessage(jan, u"three"_s);
        connect();
        m_texts->sendTextMessage(jan, u"four"_s); // must not overtake the earlier texts
        // Texts left from before the connection wait three seconds after it: nothing is sent at
        // 2.9 s, everything at 3 s, including the text written while already connected.
        m_clock->advance(2900ms);
        settle();
        QVERIFY(sentTexts().isEmpty());
        m_clock->advance(100ms);
        QTRY_COMPARE(sentTexts(), (QStringList{u"one"_s, u"two"_s, u"three"_s, u"four"_s}));
    }

    void onlyALostTextIsSentAgain()
    {
        connect();
        m_texts->sendTextMessage(jan, u"long"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        // A text without an acknowledgement isn't repeated right away. After three seconds a ping
        // is sent, whose answer tells whether the connection merely is slow.
        m_clock->advance(2900ms);
        QVERIFY(!isPinged());
        m_clock->advance(100ms);
        QVERIFY(isPinged());
        m_texts->sendTextMessage(jan, u"behind the ping"_s);
        QTRY_COMPARE(sentTexts().size(), 2);
        // Without an answer to the ping, nothing is known about the texts, so no amount of waiting
        // makes them go out again.
        m_clock->advance(5min); // both are still being sent
        QCOMPARE(sentTexts().size(), 2);

        // The ping was sent after "long", so its answer means that the server is past that text.
        // It says nothing about the text sent behind the ping, which therefore isn't repeated.
        answerPing(); // the text stays unacknowledged
        m_clock->advance(2900ms);
        QCOMPARE(sentTexts().size(), 2);
        m_clock->advance(100ms);
        QCOMPARE(sentTexts(), (QStringList{u"long"_s, u"behind the ping"_s, u"long"_s}));
        // The repetition keeps the sequence number, so an acknowledgement of either attempt
        // completes the text.
        QCOMPARE(sentNumber(2), sentNumber(0));
        QVERIFY(isPinged());
        acknowledge(1, u"c0"_s);
        acknowledge(0, u"c1"_s);
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        // With no text left to wait for, the answer starts neither another sending nor another
        // ping.
        answerPing();
        m_clock->advance(1min);
        QCOMPARE(sentTexts().size(), 3);
        QVERIFY(!isPinged());
    }

    // The connection or the program ends before the text is acknowledged.
    void anUnacknowledgedTextIsFirstLookedUpInTheHistory_data()
    {
        // Two equal texts are sent in each row. The column arrived lists those that the server's
        // history contains afterwards, sentAgain those that must be repeated, so both together
        // always make two.
        QTest::addColumn<bool>("isKilled");
        QTest::addColumn<bool>("isForwarded");
        QTest::addColumn<QStringList>("arrived");
        QTest::addColumn<QStringList>("sentAgain");
        const QString text = u"<b>hej</b> you"_s;
        // The history may return a text without its markup, and it must be recognised
        // nevertheless.
        const QString plain = u"hej you"_s;
        const auto add = [](const char* name, bool isKilled, bool isForwarded,
                             const QStringList& arrived, const QStringList& sentAgain) {
            QTest::newRow(name) << isKilled << isForwarded << arrived << sentAgain;
        };
        // One copy in the history completes one of the two equal texts, not both.
        add("arrived", false, false, {plain}, {text});
        add("arrived, killed", true, false, {plain}, {text});
        add("both arrived", true, false, {plain, plain}, {});
        // The same message comes twice, through the history and as a forwarded text, and must
        // still count for only one pending text.
        add("comes as another device's", false, true, {text}, {text});
        add("comes as another device's, killed", true, true, {text}, {text});
        add("lost", false, false, {}, {text, text});
        add("lost, killed", true, false, {}, {text, text});
    }

    void anUnacknowledgedTextIsFirstLookedUpInTheHistory()
    {
        QFETCH(bool, isKilled);
        QFETCH(bool, isForwarded);
        QFETCH(QStringList, arrived);
        QFETCH(QStringList, sentAgain);
        const QString text = u"<b>hej</b> you"_s;
        connect();
        // A stored message marks how far the chat was known before sending. The older text a0 lies
        // before it and must not be taken for one of the new texts.
        receive(u"b0"_s);
        // An older text with the same content.
        m_service->messages.append(own(u"a0"_s, text, m_clock->now()));
        m_texts->sendTextMessage(jan, text);
        m_texts->sendTextMessage(jan, text);
        QTRY_COMPARE(sentTexts().size(), 2);
        const quint32 number = sentNumber(0);

        if (isKilled) {
            end();
            begin();
        } else {
            disconnect();
        }
        // From here on, sentTexts and sentNumber count only what goes out after the interruption.
        m_client->sent.clear();
        char id = '0';
        // The ids are d0 and d1, in the order of the list.
        for (const QString& found : arrived)
            m_service->messages.append(own(u"d"_s + QLatin1Char(id++), found, m_clock->now()));
        connect();
        if (isForwarded) {
            // Has the id 0xd0 and is thus the same message as d0 in the history.
            m_client->receive(QVServerForwardedTextMessage{
                .receiver = {SignInIdentityType::numerical, jan.id},
                .seqNumber = 7,
                .timestamp = m_clock->now(),
                .text = text,
                .messageId = 0xd0,
                .conversationId = 0xc,
            });
            m_clock->advance(0ms);
            // The forwarded text completes one pending text before the three seconds are over.
            QTRY_COMPARE(m_texts->pendingMessagesOf(jan).size(), 1);
        }
        m_clock->advance(3s);
        QTRY_COMPARE(sentTexts(), sentAgain);
        QTRY_COMPARE(qsizetype(m_texts->pendingMessagesOf(jan).size()), sentAgain.size());
        // Holds after a restart as well, so the sequence number must be stored along with the
        // text.
        if (sentAgain.size() == 2)
            QCOMPARE(sentNumber(0), number); // the first attempt may still arrive
        // The added one is the older text a0. Copies that arrived without markup are counted here
        // too, so the stored message has the text as it was written.
        QCOMPARE(storedTexts().count(text), arrived.size() + 1);
    }

    void textsAreFoundBeyondTheNewestPage_data()
    {
        QTest::addColumn<bool>("isFollowed");
        QTest::newRow("nothing is known") << false;
        QTest::newRow("the chat seems to be whole") << true;
    }

    void textsAreFoundBeyondTheNewestPage()
    {
        QFETCH(bool, isFollowed);
        // The padding with zeros makes the ids sort like their numbers, for example b03 before
        // b12.
        const auto id = [](QChar first, int number) {
            return first + u"%1"_s.arg(number, 2, 10, QLatin1Char('0'));
        };
        // One message a minute, from 65 to 6 minutes ago, so they are all older than the texts
        // sent below.
        for (int i = 0; i < 60; ++i)
            m_service->messages.append(
                own(id(u'a', i), u"0"_s, m_clock->now().addSecs(60 * (i - 65))));
        connect();
        // Loads the newest page beforehand, so the stored chat already has a known end when the
        // texts are sent.
        if (isFollowed)
            QVERIFY(await(m_history->refreshNewest(jan)));
        for (int i = 0; i < 25; ++i) {
            m_texts->sendTextMessage(jan, QString::number(i));
            m_service->messages.append(own(id(u'b', i), QString::number(i), m_clock->now()));
        }
        QTRY_COMPARE(sentTexts().size(), 25);
        // Only the newest text is acknowledged and stored. The other 24 lie before it, so a search
        // that merely looked for messages after the newest stored one would miss them.
        acknowledge(24, u"b24"_s);
        QTRY_COMPARE(m_texts->pendingMessagesOf(jan).size(), 24);
        end();
        m_service->requests = 0;
        begin();
        connect();
        m_clock->advance(3s);
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        QCOMPARE(sentTexts(), QStringList());
        // The newest page doesn't reach back to all the texts, so a second one is requested, and
        // no more than that.
        QCOMPARE(m_service->requests, 2);
    }

    void withoutAHistoryAnUnacknowledgedTextWaitsHalfAMinute()
    {
        connect();
        m_texts->sendTextMessage(jan, u"one"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        const quint32 number = sentNumber(0);
        disconnect();
        // The lookup must fail, so it stays unknown whether "one" has arrived.
        m_service->isReachable = false;
        m_texts->sendTextMessage(jan, u"two"_s);
        m_texts->sendTextMessage(group, u"others"_s);
        m_client->sent.clear();
        connect();
        m_clock->advance(3s);
        // The uncertain text holds up its own chat, including "two" behind it, but not the group.
        QTRY_COMPARE(sentTexts(), QStringList(u"others"_s));
        acknowledge(0, u"c0"_s, QVAcknowledgeType::ackTypeConferenceMessage);
        // At 23 seconds after the connection jan's texts are still held back; the third step of
        // ten seconds releases them.
        for (int i = 0; i < 2; ++i) {
            m_clock->advance(10s);
            settle();
        }
        QCOMPARE(sentTexts().size(), 1);
        m_clock->advance(10s);
        // "one" goes first and with its old number, since the first attempt may have arrived after
        // all; "two" follows to keep the order.
        QTRY_COMPARE(sentTexts(), (QStringList{u"others"_s, u"one"_s, u"two"_s}));
        QCOMPARE(sentNumber(1), number);
    }

    // On a slow connection, the page with the text can take minutes.
    void aTextWaitsForAPageThatIsStillArriving()
    {
        connect();
        m_texts->sendTextMessage(jan, u"one"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        disconnect();
        m_client->sent.clear();
        m_service->messages.append(own(u"c0"_s, u"one"_s, m_clock->now()));
        // A promise that the test completes itself, so the history request stays open for as long
        // as it likes.
        const Promise<bool> page;
        m_service->hanging = page;
        connect();
        m_clock->advance(3s);
        settle();
        // Far longer than the half minute after which a failed lookup gives up: a request that is
        // still running must not be treated as a failure.
        m_clock->advance(5min);
        settle();
        QCOMPARE(sentTexts(), QStringList());
        page.completeOnce(true);
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        QCOMPARE(sentTexts(), QStringList());
    }

    void storedMessagesNeedNoHistoryRequest()
    {
        connect();
        m_texts->sendTextMessage(jan, u"one"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        m_texts->sendTextMessage(jan, u"two"_s);
        QTRY_COMPARE(sentTexts().size(), 2);
        // Written straight to the database, without an acknowledgement, so the running program
        // still regards both texts as pending.
        await(std::make_shared<MessageRepository>(m_database)
                ->storeArrivedMessages({own(u"c0"_s, u"one"_s, m_clock->now()),
                    own(u"c1"_s, u"two"_s, m_clock->now())}));
        end(); // the program is killed before it finds its texts among the stored messages
        // With the service unreachable, "one" and "two" can be recognised only from the stored
        // messages. If they weren't, "three" would be held back beyond the three seconds.
        m_service->isReachable = false;
        begin();
        m_texts->sendTextMessage(jan, u"three"_s);
        connect();
        m_clock->advance(3s);
        QTRY_COMPARE(sentTexts(), QStringList(u"three"_s));
        QCOMPARE(m_texts->pendingMessagesOf(jan).size(), 1);
    }

    void aLateHistoryReplyPreventsSendingAgain()
    {
        connect();
        m_texts->sendTextMessage(jan, u"one"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        disconnect();
        m_service->isReachable = false;
        m_client->sent.clear();
        connect();
        // The first lookup fails here. The service comes back before the next one, ten seconds
        // later, which finds the text.
        m_clock->advance(3s);
        settle();
        m_service->isReachable = true;
        m_service->messages.append(own(u"c0"_s, u"one"_s, m_clock->now()));
        m_clock->advance(10s);
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        // Longer than the half minute after which the text would have been repeated.
        m_clock->advance(1min);
        QCOMPARE(sentTexts(), QStringList());
    }

    void aRefusedTextIsReturnedToTheUser()
    {
        connect();
        m_texts->sendTextMessage(jan, u"hello"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        // The error names the refused text by its sequence number, and the text moves from the
        // pending texts to the refused ones.
        m_client->receive(QVServerErrorMessage{.seq = 1,
            .messageSeq = sentNumber(0),
            .errorType = ServerErrorType::violatedBilateralAcquaintance});
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());

        std::vector<RefusedText> refused;
        const auto subscription
            = std::make_shared<MessageDraftRepository>(m_database)
                  ->watchRefusedTexts(jan)
                  .subscribe([&](const std::vector<RefusedText>& texts) { refused = texts; });
        QTRY_COMPARE(refused.size(), 1);
        QCOMPARE(refused[0].text, u"hello"_s);
        QVERIFY(refused[0].isByStrangerRule);
    }

    void aTextThatIsTooLongReturnsToTheUser()
    {
        // The limit is measured in encoded bytes: ż takes two in UTF-8, so this text has 1'048'574
        // + 2 = 1'048'576 bytes. One more letter makes it too long.
        const QString longest = QString(1'048'574, u'a') + u'ż';
        connect();
        m_texts->sendTextMessage(jan, longest);
        m_texts->sendTextMessage(jan, longest + u'a');
        QTRY_COMPARE(sentTexts(), QStringList(longest));
        acknowledge(0, u"c0"_s);
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        end();

        // Earlier versions stored such texts, which then ended each connection.
        begin();
        await(m_database->write([&](SqlConnection& transaction) {
            // Written to the table directly, past the check in sendTextMessage. It has 600'000
            // characters but 1'200'000 bytes, so counting characters would let it through.
            storeUnsentText(transaction, {1, jan, u"ż"_s.repeated(600'000), m_clock->now(), {}});
            storeUnsentText(transaction, {2, jan, u"behind it"_s, m_clock->now(), {}});
        }));
        end();
        begin();
        connect();
        m_clock->advance(3s);
        // The text that is too long is taken out of the queue at the start of the new run and
        // doesn't block the one behind it.
        QTRY_COMPARE(sentTexts(), QStringList(u"behind it"_s));
        QCOMPARE(await(m_database->read([](SqlConnection& connection) {
            return RefusedTextEntityTable::select(connection).size();
        })),
            2);
    }

    void textsRefusedTogetherAreAllReturned()
    {
        connect();
        // The loop below sends one text more than this, which is refused separately at the end.
        static constexpr int refusals = 300;
        for (int i = 0; i <= refusals; ++i)
            m_texts->sendTextMessage(jan, QString::number(i));
        QTRY_COMPARE(sentTexts().size(), refusals + 1);
        const auto drafts = std::make_shared<MessageDraftRepository>(m_database);
        std::vector<RefusedText> refused;
        const auto subscription = drafts->watchRefusedTexts(jan).subscribe(
            [&](const std::vector<RefusedText>& texts) { refused = texts; });
        const auto refuse = [this](int text) {
            m_client->receive(QVServerErrorMessage{.messageSeq = sentNumber(text)});
        };
        // All errors arrive without a pause for the event loop, so many changes are waiting for
        // the database at the same time, and none may get lost.
        for (int i = 0; i < refusals; ++i)
            refuse(i);
        QTRY_COMPARE(refused.size(), refusals);
        const qint64 lastId = refused.back().id;
        await(drafts->saveDraft(jan, u"all of them"_s, lastId));
        QTRY_VERIFY(refused.empty());
        refuse(refusals);
        QTRY_COMPARE(refused.size(), 1);
        // Ids must not be reused after the rows are deleted. Otherwise a draft saved again with
        // the old lastId would also remove this new text, which the draft doesn't contain.
        QVERIFY(refused[0].id > lastId);
    }

    // A pending text isn't completed by the same text from another device, nor by the
    // acknowledgement of a group text with the same sequence number.
    void onlyItsOwnAcknowledgementCompletesAText()
    {
        connect();
        m_texts->sendTextMessage(jan, u"mine"_s);
        QTRY_COMPARE(sentTexts().size(), 1);
        // Stands for the same text written on another device: it appears among the stored messages
        // while the own one is still pending.
        await(std::make_shared<MessageRepository>(m_database)
                ->storeSentMessage(own(u"c0"_s, u"mine"_s, m_clock->now())));
        m_client->receive(
            QVServerAcknowledgeMessage{.ackType = QVAcknowledgeType::ackTypeConferenceMessage,
                .seqNumber = sentNumber(0),
                .messageId = 7});
        settle();
        QCOMPARE(m_texts->pendingMessagesOf(jan).size(), 1);
    }

    void textsAreSentEvenIfTheDiskIsFull()
    {
        connect();
        receive(u"b0"_s);
        {
            const FullDisk full(0);
            m_texts->sendTextMessage(jan, u"one"_s);
            m_texts->sendTextMessage(jan, u"two"_s);
            // Sending doesn't depend on storing the text first.
            QTRY_COMPARE(sentTexts().size(), 2);
            acknowledge(0, u"c0"_s);
            m_client->receive(QVServerErrorMessage{.messageSeq = sentNumber(1)});
            settle();
            // The acknowledged text can't be moved to the stored messages yet, so it stays in the
            // list, but already with the id from its acknowledgement.
            QCOMPARE(m_texts->pendingMessagesOf(jan).at(0).messageId, u"c0");
            disconnect();
            connect();
            // Neither outcome is on the disk, but both are remembered, so reconnecting must not
            // send the texts again.
            m_clock->advance(1min);
            settle();
            QCOMPARE(sentTexts().size(), 2);
        }
        receive(u"d0"_s); // the changes that waited for disk space are stored first
        // Once there is space, the acknowledged text ends up among the messages, the rejected one
        // among the refused texts, and no row is left that a later run would send.
        QTRY_VERIFY(m_texts->pendingMessagesOf(jan).empty());
        QVERIFY(storedTexts().contains(u"one"_s));
        QCOMPARE(await(m_database->read([](SqlConnection& connection) {
            return connection.first<QString>("SELECT message FROM refused_text_entity");
        })),
            u"two"_s);
        QCOMPARE(await(m_database->read(readUnsentTexts)).size(), 0);
    }

private:
    // Creates the objects of one run of the program.
    void begin()
    {
        // A new client has an empty list of sent packets, so after a restart the tests count from
        // zero.
        m_client = std::make_shared<FakeQVClient>();
        m_database
            = await(LocalDatabase::open(m_folder->filePath(u"user.sqlite"_s), u"password"_s));
        const auto tracker = std::make_shared<MessageAckTracker>(
            m_client, std::make_shared<Acknowledgements>(m_client));
        m_history = std::make_shared<StoredChatHistory>(
            std::make_shared<LiveConnection>(m_client->live), m_database, m_service);
        m_texts = std::make_shared<StoredPendingTexts>(
            m_client, tracker, m_database, m_history, m_clock);
        const auto arriving = std::make_shared<ArrivingTexts>(
            m_client, tracker, std::make_shared<MessageRepository>(m_database), m_clock);
        // The subscriptions keep the pending texts and the handler working; dropping them in end
        // stops both.
        m_working = {m_texts->start(), ForwardedMessageHandler{tracker, arriving}()};
        // Lets the start finish reading stored texts before the test continues.
        settle();
    }

    void end()
    {
        // The order matters: finish the open changes, stop reacting to packets, release the users
        // of the database, and close it last.
        settle(); // completes all pending changes
        m_working = {};
        m_texts.reset();
        m_history.reset();
        await(m_database->close());
        m_database.reset();
        QTest::qWait(20); // the database checks its folder once more
    }

    void settle()
    {
        // Each round waits for a read to pass through the database and then handles the resulting
        // events. Those can start further database work, which is why one round isn't enough.
        for (int i = 0; i < 5; ++i) {
            await(m_database->read([](SqlConnection&) { return 0; }));
            QCoreApplication::processEvents();
        }
    }

    void connect()
    {
        // The client must be connected and also authenticated; texts wait for the latter. Within
        // this class, the name hides QObject::connect.
        m_client->set(QVConnectionState::connected);
        m_client->set(QVAuthState::authenticated);
        settle();
    }
    void disconnect()
    {
        m_client->disconnectClient();
        m_client->set(QVAuthState::unknown);
    }

    bool isPinged() const { return m_client->pingPongState.value() == QVPingPongState::pingSent; }
    void answerPing() const { m_client->set(QVPingPongState::pongReceived); }

    // Stores a message from jan directly, without a packet and thus without an acknowledgement to
    // the server.
    void receive(const QString& id)
    {
        await(std::make_shared<MessageRepository>(m_database)
                ->storeArrivedMessages(
                    {IncomingChatMessage{own(id, u"before"_s, m_clock->now()), jan.id}}));
    }

    // The texts among the sent packets, in order and in one common form. Other packets, such as
    // acknowledgements, are skipped, so an index counts texts only. For group texts, the receiver
    // and the classes stay empty.
    QList<CliTextGenericPacket> sent() const
    {
        QList<CliTextGenericPacket> texts;
        for (const ClientPacket& packet : m_client->sent) {
            if (const auto* text = std::get_if<CliTextGenericPacket>(&packet))
                texts.append(*text);
            else if (const auto* toGroup = std::get_if<CliConferenceTextGenericPacket>(&packet))
                texts.append({{}, toGroup->seqNumber, {}, toGroup->text});
        }
        return texts;
    }
    QStringList sentTexts() const
    {
        QStringList texts;
        for (const auto& packet : sent())
            texts.append(packet.text);
        return texts;
    }
    // The text must already have been sent, and the index starts again after the list of sent
    // packets is cleared.
    quint32 sentNumber(int text) const { return sent().at(text).seqNumber; }

    // Answers the text at this index. The id is hexadecimal, so "c0" is sent as 0xc0 and becomes
    // "c0" again in the stored message.
    void acknowledge(int text, const QString& id,
        QVAcknowledgeType type = QVAcknowledgeType::ackTypeTextMessage) const
    {
        m_client->receive(QVServerAcknowledgeMessage{.ackType = type,
            .seqNumber = sentNumber(text),
            .timestamp = m_clock->now(),
            .messageId = id.toULongLong(nullptr, 16)});
    }

    // The texts of the chat with jan, both arrived and sent ones.
    QStringList storedTexts() const
    {
        QStringList texts;
        for (const auto& message : await(loadStoredMessages(m_database, jan)))
            texts.append(chatMessage(message).text);
        return texts;
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<FakeHistoryService> m_service;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<StoredChatHistory> m_history;
    std::shared_ptr<StoredPendingTexts> m_texts;
    // Holds the subscriptions of the current run and is emptied first in end, while the objects
    // they use still exist.
    Subscription m_working;
};

QTEST_GUILESS_MAIN(PendingTextsTest)
#include "pending_texts_test.moc"
