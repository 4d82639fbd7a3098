#include "await.h"
#include "core/async/own_thread.h"
#include "core/platform/stores/system_key_store.h"
#include "fakes/fake_clock.h"
#include "fakes/open_keyring.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// A keyring with one secret. The test decides how the user replies to its prompts.
class LockedKeyring : public QDBusVirtualObject {
public:
    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        const QString method = call.member();
        if (isHanging) {
            unanswered.emplace_back(bus, call);
            return true;
        }
        const auto answer
            = [&](const QVariantList& values) { return bus.send(call.createReply(values)); };
        const QVariant none = QVariant::fromValue(Paths());
        const QVariant found = QVariant::fromValue(Paths{item});
        const QVariant prompt = QVariant::fromValue(QDBusObjectPath(u"/prompt"_s));
        if (method == u"ReadAlias")
            return answer({QVariant::fromValue(hasCollection ? collection : nowhere)});
        if (method == u"Get" && !hasCollection)
            return bus.send(call.createErrorReply(QDBusError::UnknownMethod, u"no object"_s));
        if (method == u"Get")
            return answer({QVariant::fromValue(QDBusVariant(isLocked))});
        if (method == u"GetAll")
            return answer({QVariantMap{{u"Locked"_s, isLocked}, {u"Items"_s, none}}});
        if (method == u"Unlock" || method == u"CreateCollection") {
            if (method == u"Unlock" && !isLocked)
                return answer({call.arguments().constFirst(), QVariant::fromValue(nowhere)});
            ++prompts;
            const bool isNew = method == u"CreateCollection";
            nothing = isNew ? QVariant::fromValue(nowhere) : none;
            made = isNew ? QVariant::fromValue(collection) : QVariant::fromValue(Paths{collection});
            return answer({nothing, prompt});
        }
        if (method == u"Prompt") {
            answer({});
            return isUserAway || finishPrompt(bus);
        }
        if (method == u"OpenSession") {
            if (call.arguments().constFirst() != u"plain"_s)
                return bus.send(call.createErrorReply(QDBusError::NotSupported, u"only plain"_s));
            hasRestarted = false;
            return answer({QVariant::fromValue(QDBusVariant(QString())),
                QVariant::fromValue(QDBusObjectPath(u"/session"_s))});
        }
        if (method == u"SearchItems") {
            if (isLocked)
                return answer({none, findsLocked ? found : none});
            return answer({secret.isEmpty() ? none : found, none});
        }
        if (hasRestarted)
            return bus.send(call.createErrorReply(
                u"org.freedesktop.Secret.Error.NoSession"_s, u"The session does not exist"_s));
        if (method == u"GetSecrets")
            return answer({QVariant::fromValue(KeyringSecrets{
                {item, {QDBusObjectPath(u"/session"_s), {}, secret, u"text/plain"_s}}})});
        if (method == u"CreateItem") {
            secret = qdbus_cast<KeyringSecret>(call.arguments().at(1)).value;
            return answer({QVariant::fromValue(item), QVariant::fromValue(nowhere)});
        }
        return false;
    }

    bool finishPrompt(const QDBusConnection& bus)
    {
        isLocked = isLocked && !isUserWilling;
        hasCollection = hasCollection || isUserWilling;
        auto answer = QDBusMessage::createSignal(
            u"/prompt"_s, u"org.freedesktop.Secret.Prompt"_s, u"Completed"_s);
        answer << !isUserWilling
               << QVariant::fromValue(QDBusVariant(isUserWilling ? made : nothing));
        return bus.send(answer);
    }

    void refuseUnanswered()
    {
        for (const auto& [bus, call] : std::exchange(unanswered, {}))
            bus.send(call.createErrorReply(QDBusError::Failed, u"too busy"_s));
    }

    using Paths = QList<QDBusObjectPath>;
    const QDBusObjectPath nowhere{u"/"_s};
    const QDBusObjectPath collection{u"/org/freedesktop/secrets/collection/login"_s};
    const QDBusObjectPath item{collection.path() + u"/1"_s};
    QByteArray secret = "secret";
    QVariant made; // result of an accepted prompt
    QVariant nothing; // result of a dismissed prompt
    int prompts = 0;
    bool hasCollection = true;
    bool isLocked = true;
    bool findsLocked = true; // whether a search finds locked secrets
    bool isUserWilling = false;
    bool isUserAway = false;
    bool isHanging = false;
    std::vector<std::pair<QDBusConnection, QDBusMessage>> unanswered;
    bool hasRestarted = false; // the old session is invalid until a new one is opened
};

class KeyringTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qDBusRegisterMetaType<KeyringSecret>();
        qDBusRegisterMetaType<KeyringSecrets>();
        m_bus.emplace();
        auto bus = QDBusConnection::sessionBus();
        QVERIFY(bus.registerVirtualObject(u"/"_s, &m_keyring, QDBusConnection::SubPath));
        QVERIFY(bus.registerService(u"org.freedesktop.secrets"_s));
        m_lifecycle->follow(Qt::ApplicationActive);
    }

    // If a locked secret were reported as missing, the caller would replace it, and lose the data
    // that the secret protects.
    void aLockedSecretIsNotReportedAsMissing_data()
    {
        QTest::addColumn<bool>("findsLocked");
        QTest::newRow("found") << true;
        QTest::newRow("hidden") << false;
    }

    void aLockedSecretIsNotReportedAsMissing()
    {
        QFETCH(bool, findsLocked);
        m_keyring.findsLocked = findsLocked;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        QVERIFY(!await(store->isOpen()));
        const int prompts = m_keyring.prompts;
        QVERIFY(!await(store->read(u"database_password"_s)));
        QVERIFY(store->isPersistent());
        QCOMPARE(m_keyring.prompts, prompts + 1);
        // After a refusal the user isn't asked again at once.
        QVERIFY(!await(store->read(u"qv_credentials"_s)));
        QVERIFY(!await(store->write(u"qv_credentials"_s, u"1"_s)));
        QCOMPARE(m_keyring.prompts, prompts + 1);

        m_keyring.isLocked = false; // unlocked by another program
        QCOMPARE(*await(store->read(u"database_password"_s)), u"secret"_s);
        QVERIFY(await(store->isOpen()));
        m_keyring.isLocked = true;
    }

    void aPromptMayStayOpen()
    {
        m_keyring.isUserAway = true;
        const int prompts = m_keyring.prompts;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        auto first = store->read(u"qv_credentials"_s);
        auto second = store->read(u"database_password"_s);
        QTRY_COMPARE(m_keyring.prompts, prompts + 1);
        passSeconds(19);
        QVERIFY(!first.await_ready() && !second.await_ready());
        passSeconds(1);
        QVERIFY(!await(std::move(first)) && !await(std::move(second)));
        passSeconds(60);
        QVERIFY(!await(store->read(u"qv_credentials"_s))); // fails without waiting again

        acceptPrompt();
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), u"secret"_s);
        QCOMPARE(m_keyring.prompts, prompts + 1);
        m_keyring.isLocked = true;
    }

    void theUserMayCreateAKeyringLater()
    {
        m_keyring.hasCollection = false;
        m_keyring.isLocked = false;
        m_keyring.isUserAway = true;
        m_keyring.secret.clear();
        const int prompts = m_keyring.prompts;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        auto writing = store->write(u"app_creation_date_key"_s, u"1"_s);
        QTRY_VERIFY(m_keyring.prompts > prompts);
        passSeconds(20);
        QVERIFY(!await(std::move(writing)));
        QVERIFY(!await(store->write(u"qv_installation_id"_s, u"2"_s)));
        QVERIFY(store->isPersistent());

        acceptPrompt();
        QTRY_COMPARE(m_keyring.secret, "1");
        QVERIFY(await(store->write(u"qv_installation_id"_s, u"2"_s)));
        QVERIFY(store->isPersistent());
        m_keyring.secret = "secret";
    }

    void aUserWithoutAKeyringIsAskedOnce()
    {
        m_keyring.hasCollection = false;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        const int prompts = m_keyring.prompts;
        QCOMPARE(*await(store->read(u"first"_s)), std::nullopt);
        QCOMPARE(m_keyring.prompts, prompts);
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"wants none"_s));
        auto first = store->write(u"first"_s, u"1"_s);
        auto second = store->write(u"second"_s, u"2"_s);
        QVERIFY(await(std::move(first)) && await(std::move(second)));
        QCOMPARE(m_keyring.prompts, prompts + 1);
        QCOMPARE(*await(store->read(u"first"_s)), u"1"_s);
        QVERIFY(!store->isPersistent());
        m_keyring.hasCollection = true;
    }

    void aRestartedKeyringIsFoundAgain()
    {
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        m_keyring.isLocked = false;
        m_keyring.hasRestarted = true;
        QVERIFY(QDBusConnection::sessionBus().unregisterService(u"org.freedesktop.secrets"_s));
        auto bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"restarted"_s);
        QVERIFY(bus.registerVirtualObject(u"/"_s, &m_keyring, QDBusConnection::SubPath));
        QVERIFY(bus.registerService(u"org.freedesktop.secrets"_s));
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), u"secret"_s);
    }

    void secretsStayInMemoryIfTheKeyringHangs()
    {
        m_keyring.isLocked = false;
        m_keyring.isHanging = true;
        const auto store = std::make_shared<SystemKeyStore>(m_clock, m_lifecycle);
        auto reading = store->read(u"qv_credentials"_s);
        QTRY_VERIFY(!m_keyring.unanswered.empty());
        m_clock->advance(19'999ms);
        QVERIFY(!reading.await_ready());
        auto later = store->read(u"database_password"_s);
        QTRY_COMPARE(m_keyring.unanswered.size(), 2);
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"No key service answers"_s));
        m_clock->advance(1ms);
        QCOMPARE(*await(std::move(reading)), std::nullopt);
        QVERIFY(!store->isPersistent());
        QVERIFY(await(store->write(u"qv_credentials"_s, u"1"_s)));
        QVERIFY(await(store->remove(u"qv_credentials"_s)));
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), std::nullopt);
        QVERIFY(!await(store->isOpen()));

        m_keyring.isHanging = false;
        QVERIFY(await(store->retryAndCheckOpen()));
        // The results of the old requests come late.
        m_keyring.refuseUnanswered();
        QVERIFY(!await(std::move(later))); // otherwise the caller would replace the secret
        QTRY_COMPARE(detail::ownThreads, 0);
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), u"secret"_s);
    }

private:
    void passSeconds(int seconds)
    {
        for (int i = 0; i < seconds; ++i) {
            QTest::qWait(10);
            m_clock->advance(1s);
        }
    }

    void acceptPrompt()
    {
        m_keyring.isUserAway = false;
        m_keyring.isUserWilling = true;
        QVERIFY(m_keyring.finishPrompt(QDBusConnection::sessionBus()));
        m_keyring.isUserWilling = false;
    }

    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    const std::shared_ptr<AppLifecycleHolder> m_lifecycle
        = std::make_shared<AppLifecycleHolder>(std::make_shared<DesktopWindowService>());
    std::optional<PrivateBus> m_bus;
    LockedKeyring m_keyring;
};

QTEST_MAIN(KeyringTest)
#include "keyring_test.moc"
