#include "app/router/open_interlocutor.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_qv_client.h"
#include "feature/conversations/infrastructure/pending_text_resender.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using Open = std::optional<Interlocutor>;

// What the program does by itself for a signed-in user.
class SessionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_client = std::make_shared<FakeQVClient>();
        m_clock = std::make_shared<FakeClock>();
    }

    void unansweredTextsAreSentAgain()
    {
        const PendingTextResender pending(m_client, m_clock);
        for (const quint32 number : {7, 8, 9, 10})
            m_client->sendClientPacket(CliTextGenericPacket{.seqNumber = number});
        m_client->receive(QVServerAcknowledgeMessage{.seqNumber = 8});
        m_client->receive(QVServerErrorMessage{.seq = 1, .messageSeq = 9});
        m_client->sent.clear();

        m_client->set(QVAuthState::authenticated);
        m_clock->advance(2s);
        m_client->set(QVAuthState::unknown);
        m_clock->advance(1min);
        QCOMPARE(sentNumbers(), QList<quint32>()); // the connection didn't last

        m_client->set(QVAuthState::authenticated);
        m_clock->advance(2s);
        m_client->sendClientPacket(CliConferenceTextGenericPacket{.seqNumber = 11});
        m_clock->advance(2999ms); // a new text gets its three seconds too
        QCOMPARE(sentNumbers(), QList<quint32>{11});
        m_clock->advance(1min);
        QCOMPARE(sentNumbers(), (QList<quint32>{11, 7, 10, 11}));

        m_client->set(QVAuthState::unknown);
        m_client->set(QVAuthState::authenticated);
        m_clock->advance(3s);
        QCOMPARE(sentNumbers().size(), 7);
    }

    void knowsWhoseConversationIsOpen_data()
    {
        QTest::addColumn<QString>("location");
        QTest::addColumn<Open>("chat");
        QTest::addColumn<Open>("chatOrProfile");

        const Open before = Interlocutor{u"3"_s, InterlocutorType::user};
        const Open group = Interlocutor{u"5"_s, InterlocutorType::conference};
        const auto row = [](const char* name, const QString& location, const Open& chat,
                             const Open& chatOrProfile) {
            QTest::newRow(name) << location << chat << chatOrProfile;
        };
        row("list", u"/conversations"_s, {}, {});
        row("chat", u"/conversations/chat/5/2"_s, group, group);
        row("call", u"/conversations/chat/5/2/video-conference"_s, {}, before);
        row("members", u"/conversations/chat/5/2/chat-members-dialog"_s, group, before);
        row("profile", u"/conversations/user-profile/3/1"_s, {}, before);
        row("no such type", u"/conversations/chat/5/3"_s, {}, {});
        row("no type", u"/conversations/chat/5"_s, {}, {});
    }

    void knowsWhoseConversationIsOpen()
    {
        QFETCH(QString, location);
        QFETCH(Open, chat);
        QFETCH(Open, chatOrProfile);
        const auto router = std::make_shared<RouterLocationHolder>();
        const auto open = std::make_shared<OpenInterlocutorHolder>();
        const Subscription tracking = TrackOpenInterlocutorUseCase{router, open}();

        router->moveTo(u"/conversations/chat/3/1"_s);
        router->moveTo(location);
        QCOMPARE(open->chat.value(), chat);
        QCOMPARE(open->chatOrProfile.value(), chatOrProfile);
    }

private:
    QList<quint32> sentNumbers() const
    {
        QList<quint32> numbers;
        for (const ClientPacket& packet : m_client->sent) {
            if (const auto* text = std::get_if<CliTextGenericPacket>(&packet))
                numbers.append(text->seqNumber);
            else
                numbers.append(std::get<CliConferenceTextGenericPacket>(packet).seqNumber);
        }
        return numbers;
    }

    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeClock> m_clock;
};

QTEST_GUILESS_MAIN(SessionTest)
#include "session_test.moc"
