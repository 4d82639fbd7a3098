#include "await.h"
#include "core/platform/stores/system_key_store.h"
#include "fakes/fake_clock.h"
#include "fakes/private_bus.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVirtualObject>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// KDE's wallet. The test decides whether the user opens it.
class Wallet : public QDBusVirtualObject {
public:
    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        const QString method = call.member();
        if (method == u"networkWallet")
            return bus.send(call.createReply(u"kdewallet"_s));
        if (method == u"isEnabled")
            return bus.send(call.createReply(true));
        if (method == u"isOpen")
            return bus.send(call.createReply(isOpen));
        if (method == u"wallets")
            return bus.send(call.createReply(exists ? QStringList{u"kdewallet"_s} : QStringList()));
        if (method == u"open") {
            if (!isOpen)
                ++questions;
            call.setDelayedReply(true);
            m_waiting.append(call);
            if (isOpen || !isUserAway)
                answer(bus);
            return true;
        }
        if (method == u"entryType")
            return bus.send(call.createReply(1)); // a password
        if (method == u"readPassword")
            return bus.send(call.createReply(u"secret"_s));
        return false;
    }

    void answer(const QDBusConnection& bus)
    {
        isOpen = isOpen || isUserWilling;
        for (const QDBusMessage& call : std::exchange(m_waiting, {}))
            bus.send(call.createReply(isOpen ? 1 : -1));
    }

    int questions = 0;
    bool exists = true;
    bool isOpen = false;
    bool isUserWilling = false;
    bool isUserAway = false;

private:
    QList<QDBusMessage> m_waiting;
};

class WalletTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("XDG_CURRENT_DESKTOP", "KDE");
        qputenv("KDE_SESSION_VERSION", "6");
        m_bus.emplace();
        auto bus = desktop();
        QVERIFY(bus.registerVirtualObject(u"/"_s, &m_wallet, QDBusConnection::SubPath));
        QVERIFY(bus.registerService(u"org.kde.kwalletd6"_s));
    }

    void aLockedWalletAsksOnce()
    {
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        auto first = store->read(u"qv_credentials"_s);
        QTest::qWait(100);
        QCOMPARE(m_wallet.questions, 0); // the program's window would open in front of it
        m_lifecycle->follow(Qt::ApplicationActive);
        QVERIFY(!await(std::move(first)));
        for (int i = 0; i < 2; ++i)
            QVERIFY(!await(store->read(u"qv_credentials"_s)));
        QCOMPARE(m_wallet.questions, 1);
        QVERIFY(store->isPersistent());
        QVERIFY(!await(store->isOpen()));
    }

    void aUserWithoutAWalletIsAskedOnce()
    {
        m_wallet.exists = false;
        m_wallet.questions = 0;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"wants none"_s));
        QCOMPARE(*await(store->read(u"qv_installation_id"_s)), std::nullopt);
        QVERIFY(await(store->write(u"qv_installation_id"_s, u"1"_s)));
        QCOMPARE(*await(store->read(u"qv_installation_id"_s)), u"1"_s);
        QCOMPARE(m_wallet.questions, 1);
        m_wallet.exists = true;
    }

    void theUserMayOpenTheWalletMinutesLater()
    {
        m_wallet.isUserAway = true;
        m_wallet.questions = 0;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        auto reading = store->read(u"qv_credentials"_s);
        m_clock->advance(3s);
        QTRY_COMPARE(m_wallet.questions, 1);
        m_clock->advance(2min);
        QVERIFY(!await(std::move(reading)));
        QVERIFY(!await(store->retryAndCheckOpen()));
        m_wallet.isOpen = true; // for another program
        QVERIFY(!await(store->retryAndCheckOpen()));
        m_wallet.isUserWilling = true;
        m_wallet.answer(desktop());
        QTRY_VERIFY(await(store->retryAndCheckOpen()));
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), u"secret"_s);
    }

private:
    static QDBusConnection desktop()
    {
        return QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"desktop"_s);
    }

    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    const std::shared_ptr<AppLifecycleHolder> m_lifecycle
        = std::make_shared<AppLifecycleHolder>(std::make_shared<DesktopWindowService>());
    std::optional<PrivateBus> m_bus;
    Wallet m_wallet;
};

QTEST_MAIN(WalletTest)
#include "wallet_test.moc"
