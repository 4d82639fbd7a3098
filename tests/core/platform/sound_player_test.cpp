#include "await.h"
#include "core/platform/desktop/sound_player.h"
#include "fakes/sound_server.h"

#include <QElapsedTimer>

using namespace Qt::StringLiterals;

class SoundPlayerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { SoundServer::prepare(m_folder); }

    void aMissingServerDoesNotBlock()
    {
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"Sounds can't be played"_s));
        QVERIFY(!await(m_player->playDialingTone()));
        m_player->playMessageSound();
    }

    void ringsToTheEndOrUntilStopped()
    {
        const SoundServer server(m_folder);
        QVERIFY(server.isRunning());
        QElapsedTimer time;
        time.start();
        QVERIFY(await(m_player->playIncomingCallRing()));
        QVERIFY2(time.elapsed() >= 1400, "the ring lasts one and a half seconds");

        const auto ring = m_player->playIncomingCallRing();
        m_player->playCallEndedTone();
        QTest::qWait(100);
        QVERIFY(!ring.await_ready());
        m_player->stopIncomingCallRing();
        QTRY_VERIFY(ring.await_ready());
    }

    void playsAfterARestartOfTheServer()
    {
        auto server = std::make_unique<SoundServer>(m_folder);
        QVERIFY(await(m_player->playDialingTone()));
        const auto ring = m_player->playIncomingCallRing();
        QTest::qWait(100);
        server.reset();
        QTRY_VERIFY(ring.await_ready());
        server = std::make_unique<SoundServer>(m_folder);
        QVERIFY(await(m_player->playDialingTone()));
    }

private:
    QTemporaryDir m_folder;
    const std::shared_ptr<SoundPlayer> m_player = std::make_shared<SoundPlayer>();
};

QTEST_GUILESS_MAIN(SoundPlayerTest)
#include "sound_player_test.moc"
