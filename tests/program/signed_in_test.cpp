#include "app/router/route_table.h"
#include "app/router/sign_in_redirect.h"
#include "await.h"
#include "core/di/service_container.h"
#include "core/domain/router_location_holder.h"
#include "core/messaging/socket/socket_session.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "fakes/stored_messages.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/conversations/domain/message_repository.h"
#include "local_backend.h"
#include "program/program_under_test.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;

// The program with the local back end, from the sign-in to the sign-out.
class SignedInTest : public QObject {
    Q_OBJECT

    static void signIn(ProgramUnderTest& program, const QString& number)
    {
        QVERIFY(program.shows(u"QV Number / Email"_s));
        program.type(number);
        QTest::keyClick(program.window(), Qt::Key_Tab);
        program.type(u"orvo"_s);
        QTest::keyClick(program.window(), Qt::Key_Return);
        QVERIFY(program.shows(u"Your status"_s));
    }

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
    }

    void theNextUserSeesNothingOfThePreviousOne()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            running.press(u"Admin options"_s); // Anna is the company's administrator
            QVERIFY(running.shows(u"Your Team"_s));
            running.press(u"Admin options"_s);

            running.openUserMenu();
            running.press(u"Sign Out"_s);
            QVERIFY(running.shows(u"QV Number / Email"_s));
            m_backend.received();

            signIn(running, u"67890"_s);
            QVERIFY(running.shows(u"Kolorowe Kredki"_s));
            QVERIFY(!running.showsNow(u"Admin options"_s));
            const QByteArray asked = QJsonDocument(m_backend.received()).toJson();
            QVERIFY(!asked.isEmpty() && !asked.contains("12345"));
        });
    }

    void signingOutEndsTheCall()
    {
        ProgramUnderTest program;
        const int code = program.run({}, [](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto meetings = services().resolve<MeetingService>();
            QVERIFY(await(meetings->startMeeting({u"67890"_s})));
            QVERIFY(running.shows(u"Hang up"_s));
            running.openUserMenu();
            running.press(u"Sign Out"_s);
            QVERIFY(running.shows(u"QV Number / Email"_s));
            QVERIFY(!meetings->activeMeeting.value());
        });
        QCOMPARE(code, 0);
    }

    void theProgramCanEndDuringATransfer()
    {
        ProgramUnderTest program;
        const int code = program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            m_backend.control("requests", {{u"path"_s, u"/a.txt"_s}, {u"delay"_s, 100'000}});
            std::ignore = services().resolve<AttachmentUploadService>()->uploadAndSendAttachment(
                {u"a.txt"_s, QByteArray("a")}, {u"67890"_s});
            const auto isSending = [this] {
                return QJsonDocument(m_backend.received()).toJson().contains("/a.txt");
            };
            QVERIFY(waitUntil(isSending));
        });
        QCOMPARE(code, 0);
    }

    void aNewDeviceIsConfirmedOnce()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            const auto submit = [&](const QString& text) {
                running.type(text);
                QTest::keyClick(running.window(), Qt::Key_Return);
            };
            QVERIFY(running.shows(u"QV Number / Email"_s));
            running.type(u"20009"_s);
            QTest::keyClick(running.window(), Qt::Key_Tab);
            submit(u"orvo"_s);
            QVERIFY(running.shows(u"Additional verification is required."_s));
            submit(u"654321"_s);
            QVERIFY(running.shows(u"Invalid code"_s));
            QTest::keyClick(running.window(), Qt::Key_A, Qt::ControlModifier);
            submit(u"123456"_s);
            QVERIFY(waitUntil([&] { return running.showsNow(u"Your status"_s); }));

            running.openUserMenu();
            running.press(u"Sign Out"_s);
            signIn(running, u"20009"_s);
        });
    }

    void aLostConnectionIsShownAndRestored()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            const QString notice = u"No connection. Orvo is reconnecting…"_s;
            signIn(running, u"12345"_s);
            m_backend.control("packets", {{u"type"_s, 157}, {u"delay"_s, 2000}});
            m_backend.control("cut", {});
            QVERIFY(running.shows(notice));
            QVERIFY(waitUntil([&] { return !running.showsNow(notice); }));
        });
    }

    void textsArriveOnceAlsoAfterALostConnection()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto write = janWrites();
            write(u"before"_s);
            const auto stored = [] { return storedTextsFrom(u"before"_s); };
            QTRY_COMPARE(stored(), QStringList{u"before"_s});
            m_backend.control("packets", {{u"type"_s, 157}, {u"delay"_s, 1000}});
            m_backend.control("cut", {{u"number"_s, 12345}});
            write(u"meanwhile"_s);
            QTRY_COMPARE(stored(), (QStringList{u"before"_s, u"meanwhile"_s}));
            write(u"after"_s);
            QTRY_COMPARE(stored(), (QStringList{u"before"_s, u"meanwhile"_s, u"after"_s}));
        });
    }

    // The missed texts arrive between the login and the access token, when the program may not
    // reply yet.
    void missedTextsAreAcknowledgedOnTheirConnection()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto write = janWrites();
            write(u"0"_s);
            QTRY_COMPARE(storedTextsFrom(u"0"_s).size(), 1);
            m_backend.control("requests", {{u"path"_s, u"ver11.asp"_s}, {u"status"_s, 503}});
            m_backend.control("packets", {{u"type"_s, 140}, {u"delay"_s, 1000}});
            m_backend.control("cut", {{u"number"_s, 12345}}); // reconnects after 5 seconds
            for (int number = 1; number <= 8; ++number)
                write(QString::number(number));
            m_backend.received();
            QTRY_COMPARE(storedTextsFrom(u"0"_s).size(), 9);
            QCOMPARE(storedTexts().last(), u"8"_s);

            QStringList sent;
            QTRY_VERIFY((sent += packetsOf(12345)).size() >= 8);
            sent += packetsOf(12345);
            QCOMPARE(sent.size(), 8);
            QCOMPARE(sent.removeDuplicates(), 0);
            QCOMPARE(sent.filter(QRegularExpression(u"^86000000"_s)).size(), 8);
        });
    }

    // Without an acknowledgement, the server would send the text again at each login.
    void aTextThatIsTooLongIsCut()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto write = janWrites();
            write(u"short"_s);
            QTRY_VERIFY(storedTexts().contains(u"short"_s)); // the history was loaded, too
            m_backend.received();
            m_backend.control("packets", {{u"type"_s, 126}, {u"text"_s, 20'000'000}});
            write(u"long"_s);
            QTRY_VERIFY(storedTexts().contains(QString(1'048'576, u'a')));
            QStringList sent;
            QTRY_VERIFY((sent += packetsOf(12345)).filter(QRegularExpression(u"^86"_s)).size() > 0);
        });
    }

    void everyPageOpensFromALink()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto links = services().resolve<DeepLinkHolder>();
            const auto& shown = services().resolve<RouterLocationHolder>()->location;
            for (const Route& route : routeTable(true)) {
                if (!route.opensFromLinks() || isPublicPage(route.path))
                    continue;
                const QString path
                    = QString(route.path).replace(u":id"_s, u"5"_s).replace(u":type"_s, u"1"_s);
                links->receive(QUrl(u"orvo://open"_s + path));
                QTRY_COMPARE(shown.value(), path);
            }
        });
    }

    void withoutATrayTheClosedWindowEndsTheProgram()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            const QSignalSpy closed(qApp, &QGuiApplication::lastWindowClosed);
            running.window()->close();
            QTRY_COMPARE(closed.count(), 1);
            QVERIFY(QGuiApplication::quitOnLastWindowClosed());
        });
    }

    void aTextIsSentAndAReplyArrives()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            const auto write = janWrites();
            const auto openChat = [](const QString& number) {
                services().resolve<DeepLinkHolder>()->receive(
                    QUrl(u"orvo://open/conversations/chat/%1/1"_s.arg(number)));
            };
            const auto say = [&](const QString& text) {
                running.type(text);
                QTest::keyClick(running.window(), Qt::Key_Return);
            };
            openChat(u"67890"_s);
            QVERIFY(running.shows(u"Jan Zieliński"_s));
            QVERIFY(running.shows(u"Send"_s));
            say(u"a question"_s);
            QVERIFY(running.shows(u"Sent"_s));
            write(u"an answer"_s);
            QVERIFY(running.shows(u"an answer"_s));

            openChat(u"22222"_s); // Piotr accepts no texts from strangers
            QVERIFY(running.shows(u"Piotr Wiśniewski"_s));
            say(u"are you there"_s);
            QVERIFY(running.shows(u"This person does not accept messages from strangers"_s));
            QTest::keyClick(running.window(), Qt::Key_Return);
            QVERIFY(running.shows(u"Start conversation with user."_s));
        });
    }

    void aFoundMessageOpensInItsChat()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            janWrites()(u"İle? Koń!"_s);
            QTRY_VERIFY(storedTexts().contains(u"İle? Koń!"_s));
            const auto press = [&](Qt::Key key) { QTest::keyClick(running.window(), key); };

            m_backend.control(
                "requests", {{u"path"_s, u"/search/user,12345"_s}, {u"status"_s, 500}});
            running.typeInto(u"Search conversation"_s, u"kon!"_s);
            press(Qt::Key_Return);
            QVERIFY(running.shows(u"Something went wrong, try again."_s));
            press(Qt::Key_Return);
            QVERIFY(running.shows(u"Show: Selected message (1)"_s));

            running.rest(); // the found message fades in
            for (int stop = 0; stop < 4; ++stop) // clear, search, filters, the found message
                press(Qt::Key_Tab);
            press(Qt::Key_Return);
            QVERIFY(running.shows(u"Send"_s));
            QVERIFY(running.shows(u"İle? Koń!"_s));
        });
    }

private:
    // Signs Jan in on a connection of his own. The returned function sends texts from Jan to Anna.
    std::function<void(const QString&)> janWrites() const
    {
        const auto jan = services().resolve<SocketSessionFactory>()->openSession(
            {u"127.0.0.1"_s, m_backend.messagingPort()});
        const bool isReady
            = waitUntil([&] { return jan->socketStates.value() == QVSocketSessionState::ready; });
        if (!isReady)
            qFatal("Jan can't sign in");
        jan->sendOnSocketSession(LoginRequest{
            .userId = {SignInIdentityType::numerical, u"67890"_s}, .password = u"orvo"_s});
        return [jan, number = 0u](const QString& text) mutable {
            jan->sendOnSocketSession(
                CliTextGenericPacket{.receiver = {SignInIdentityType::numerical, u"12345"_s},
                    .seqNumber = number++,
                    .text = text});
        };
    }

    static QStringList storedTexts()
    {
        QStringList texts;
        for (const auto& message : await(loadStoredMessages(
                 services().resolve<LocalDatabase>(), {u"67890"_s, InterlocutorType::user})))
            texts.append(chatMessage(message).text);
        return texts;
    }

    // Leaves out the texts of earlier tests, which are still in the history.
    static QStringList storedTextsFrom(const QString& first)
    {
        const QStringList texts = storedTexts();
        const qsizetype start = texts.indexOf(first);
        return start < 0 ? QStringList() : texts.sliced(start);
    }

    // Returns what this user's devices have sent since the last call, without their login.
    QStringList packetsOf(int number)
    {
        QStringList packets;
        for (const QJsonValue& received : m_backend.received()) {
            if (received[u"number"].toInt() == number)
                packets.append(received[u"hex"].toString());
        }
        return packets;
    }

    LocalBackend m_backend;
};

QTEST_APPLESS_MAIN(SignedInTest)
#include "signed_in_test.moc"
