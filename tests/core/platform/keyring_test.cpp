#include "core/platform/stores/system_key_store.h"
#include "fakes/fake_clock.h"
#include "result_of.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusVirtualObject>
#include <QProcess>
#include <QTest>

#include <csignal>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// A keyring that holds one secret and stays locked, for its user dismisses every question.
class LockedKeyring : public QDBusVirtualObject {
public:
    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        using Paths = QList<QDBusObjectPath>;
        const QString method = call.member();
        if (isHanging)
            return true;
        const QVariant none = QVariant::fromValue(Paths());
        if (method == u"OpenSession") {
            if (call.arguments().constFirst() != u"plain"_s)
                return bus.send(call.createErrorReply(QDBusError::NotSupported, u"only plain"_s));
            hasRestarted = false;
            return bus.send(call.createReply({QVariant::fromValue(QDBusVariant(QString())),
                QVariant::fromValue(QDBusObjectPath(u"/session"_s))}));
        }
        if (hasRestarted)
            return bus.send(call.createErrorReply(
                u"org.freedesktop.Secret.Error.NoSession"_s, u"The session does not exist"_s));
        if (method == u"SearchItems")
            return bus.send(call.createReply({none, QVariant::fromValue(Paths{item})}));
        if (method == u"Unlock") {
            ++questions;
            nothing = none;
            return bus.send(
                call.createReply({none, QVariant::fromValue(QDBusObjectPath(u"/question"_s))}));
        }
        if (method == u"ReadAlias")
            return bus.send(call.createReply(QVariant::fromValue(QDBusObjectPath(u"/"_s))));
        if (method == u"CreateItem")
            return bus.send(call.createErrorReply(
                u"org.freedesktop.Secret.Error.NoSuchObject"_s, u"There is no keyring"_s));
        if (method == u"CreateCollection") {
            ++questions;
            nothing = QVariant::fromValue(QDBusObjectPath(u"/"_s));
            return bus.send(
                call.createReply({nothing, QVariant::fromValue(QDBusObjectPath(u"/question"_s))}));
        }
        if (method == u"Prompt") {
            bus.send(call.createReply());
            return isUserAway || dismiss(bus);
        }
        return false;
    }

    bool dismiss(const QDBusConnection& bus) const
    {
        auto dismissed = QDBusMessage::createSignal(
            u"/question"_s, u"org.freedesktop.Secret.Prompt"_s, u"Completed"_s);
        dismissed << true << QVariant::fromValue(QDBusVariant(nothing));
        return bus.send(dismissed);
    }

    const QDBusObjectPath item{u"/org/freedesktop/secrets/collection/login/1"_s};
    QVariant nothing; // which a dismissed question gives
    int questions = 0;
    bool isHanging = false;
    bool isUserAway = false;
    bool hasRestarted = false; // and knows nobody until they introduce themselves again
};

class KeyringTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        m_bus.start(u"dbus-daemon"_s, {u"--session"_s, u"--nofork"_s, u"--print-address"_s});
        QVERIFY(m_bus.waitForReadyRead());
        qputenv("DBUS_SESSION_BUS_ADDRESS", m_bus.readLine().trimmed());
        auto bus = QDBusConnection::sessionBus();
        QVERIFY(bus.registerVirtualObject(u"/"_s, &m_keyring, QDBusConnection::SubPath));
        QVERIFY(bus.registerService(u"org.freedesktop.secrets"_s));
    }

    void cleanupTestCase()
    {
        std::signal(SIGTERM, SIG_IGN); // with which the key service's library ends who has no bus
        m_bus.terminate();
        m_bus.waitForFinished();
    }

    // Whoever took it for missing would make another one, and lose what the old one opens.
    void aLockedSecretIsNotAMissingOne()
    {
        const auto store = std::make_shared<SystemKeyStore>(m_clock);
        QVERIFY(!resultOf(store->read(u"database_password"_s)));
        QVERIFY(store->isLasting());
        const int questions = m_keyring.questions;
        QVERIFY(questions > 0);

        QVERIFY(!resultOf(store->read(u"qv_credentials"_s)));
        QCOMPARE(m_keyring.questions, questions); // who has just said no isn't asked again at once
    }

    void whoWantsNoKeyringIsAskedOnce()
    {
        const auto store = std::make_shared<SystemKeyStore>(m_clock);
        const int questions = m_keyring.questions;
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"wants none"_s));
        QVERIFY(resultOf(store->write(u"first"_s, u"1"_s)));
        QVERIFY(resultOf(store->write(u"second"_s, u"2"_s)));
        QCOMPARE(m_keyring.questions, questions + 1);
        QCOMPARE(*resultOf(store->read(u"first"_s)), u"1"_s);
        QVERIFY(!store->isLasting());
    }

    void aRestartedKeyringIsFoundAgain()
    {
        const auto store = std::make_shared<SystemKeyStore>(m_clock);
        const int questions = m_keyring.questions;
        m_keyring.hasRestarted = true;
        QVERIFY(QDBusConnection::sessionBus().unregisterService(u"org.freedesktop.secrets"_s));
        auto bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"restarted"_s);
        QVERIFY(bus.registerVirtualObject(u"/"_s, &m_keyring, QDBusConnection::SubPath));
        QVERIFY(bus.registerService(u"org.freedesktop.secrets"_s));
        QVERIFY(!resultOf(store->read(u"qv_credentials"_s)));
        QVERIFY(m_keyring.questions > questions);
    }

    void aQuestionToTheUserMayTakeLong()
    {
        m_keyring.isUserAway = true;
        const auto store = std::make_shared<SystemKeyStore>(m_clock);
        auto reading = store->read(u"qv_credentials"_s);
        for (int i = 0; i < 30; ++i) {
            QTest::qWait(20);
            m_clock->advance(1s);
        }
        QVERIFY(!reading.await_ready());
        m_keyring.isUserAway = false;
        QVERIFY(m_keyring.dismiss(QDBusConnection(u"restarted"_s)));
        QVERIFY(!resultOf(std::move(reading)));
        QVERIFY(store->isLasting());
    }

    void oneThatHangsIsAMissingOne()
    {
        m_keyring.isHanging = true;
        const auto store = std::make_shared<SystemKeyStore>(m_clock);
        auto reading = store->read(u"qv_credentials"_s);
        QTest::qWait(10);
        m_clock->advance(4999ms);
        QVERIFY(!reading.await_ready());
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"no key service answers"_s));
        m_clock->advance(1ms);
        QCOMPARE(*resultOf(std::move(reading)), std::nullopt);
        QVERIFY(!store->isLasting());
        QVERIFY(resultOf(store->write(u"qv_credentials"_s, u"1"_s)));
    }

private:
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    QProcess m_bus;
    LockedKeyring m_keyring;
};

QTEST_GUILESS_MAIN(KeyringTest)
#include "keyring_test.moc"
