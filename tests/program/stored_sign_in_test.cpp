#include "app/shell/phone/debug_entries_cubit.h"
#include "core/di/service_container.h"
#include "core/domain/router_location_holder.h"
#include "core/domain/signed_in_user.h"
#include "core/messaging/qv_client.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "fakes/memory_stores.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "feature/conversations/domain/conversation_list.h"
#include "local_backend.h"
#include "program/program_under_test.h"

#include <QQuickItem>
#include <QTest>

#include <csignal>

using namespace Qt::StringLiterals;

// The start of a user who stays signed in. The user's database opens while the server checks the
// login, and no page is shown before the server has accepted it.
class StoredSignInTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
    }

    void init()
    {
        m_program.emplace();
        QVERIFY(QDir(m_program->home.path()).mkpath(u".config/orvo-test"_s));
        QFile preferences(m_program->home.filePath(u".config/orvo-test/preferences.json"_s));
        QVERIFY(preferences.open(QFile::WriteOnly));
        preferences.write(R"({"qv_auto_sign_in": true, "qv_remember_me": true})");
        preferences.close();
        start(u"12345"_s, u"orvo"_s, [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Your status"_s));
            QTRY_VERIFY(services().resolve<ConversationList>()->isFetched.value());
        });
        QVERIFY(QFile::exists(
            m_program->home.filePath(u".local/share/orvo-test/.qv_db_12345.sqlite"_s)));
    }

    void cleanup() { services().clear(); }

    void noPageIsShownBeforeTheServerAccepts()
    {
        start(u"12345"_s, u"orvo"_s, [this](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Your status"_s));
            m_backend.control("packets", {{u"type"_s, 157}, {u"delay"_s, 1000}});
        });
        start(u"12345"_s, u"orvo"_s, [](ProgramUnderTest& running) {
            const auto client = services().resolve<QVClient>();
            const auto location = services().resolve<RouterLocationHolder>();
            QVERIFY(client->authState.value() != QVAuthState::authenticated);
            bool isEarly = false;
            const Subscription pages = location->location.subscribe([&](const QString& path) {
                isEarly
                    |= path != u"/"_s && client->authState.value() != QVAuthState::authenticated;
            });
            QVERIFY(running.shows(u"Your status"_s));
            QVERIFY(!isEarly);
            QVERIFY(running.shows(u"Jan Zieliński"_s));
        });
    }

    void aRefusedLoginShowsTheSignInPage()
    {
        start(u"12345"_s, u"a former one"_s, [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"The password has been changed. Sign in with the new one."_s));
            QVERIFY(!running.showsNow(u"Your status"_s));
        });
    }

    // An e-mail address may belong to another user by now.
    void theUsersNumberComesFromTheServer()
    {
        m_keys->secrets[u"qv_number_jan@orvo.example"_s] = u"12345"_s;
        start(u"jan@orvo.example"_s, u"orvo"_s, [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Your status"_s));
            QCOMPARE(services().resolve<SignedInUser>()->number, 67890u);
            QVERIFY(QFile::exists(
                running.home.filePath(u".local/share/orvo-test/.qv_db_67890.sqlite"_s)));
        });
    }

    void testersGetACopyOfTheDatabase()
    {
        start(u"12345"_s, u"orvo"_s, [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Your status"_s));
            const QString copy = running.home.filePath(u"Downloads/.qv_db_12345.sqlite"_s);
            for (int time = 0; time < 2; ++time) {
                DebugEntriesCubit::saveDatabaseCopy();
                QTRY_VERIFY(QFileInfo(copy).size() > 0);
                QVERIFY(QFile::remove(copy));
            }
        });
    }

    void withoutANetworkTheNextStartSignsInAgain()
    {
        m_backend.stop();
        start(u"12345"_s, u"orvo"_s, [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Failed to log in. Please try again later."_s));
            QVERIFY(!running.showsNow(u"Your status"_s));
        });
        m_backend.start();
        start(u"12345"_s, u"orvo"_s,
            [](ProgramUnderTest& running) { QVERIFY(running.shows(u"Jan Zieliński"_s)); });
    }

    void theEndOfTheDesktopsSessionLosesNoDraft()
    {
        const auto openChat = [](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"Your status"_s));
            services().resolve<DeepLinkHolder>()->receive(
                QUrl(u"orvo://open/conversations/chat/67890/1"_s));
            QVERIFY(running.shows(u"Send"_s));
        };
        start(u"12345"_s, u"orvo"_s, [&](ProgramUnderTest& running) {
            openChat(running);
            running.type(u"a draft"_s);
            std::raise(SIGTERM);
        });
        start(u"12345"_s, u"orvo"_s, [&](ProgramUnderTest& running) {
            openChat(running);
            QTRY_COMPARE(running.window()->activeFocusItem()->property("text"), u"a draft"_s);
        });
    }

private:
    void start(const QString& identity, const QString& password, ProgramUnderTest::Use use)
    {
        const auto type = identity.contains(u'@') ? SignInIdentityType::alphanumerical
                                                  : SignInIdentityType::numerical;
        m_keys->secrets[u"qv_credentials"_s]
            = storedCredentialsToJson({{type, identity}, password});
        services().substitute<SecureKeyStore>(m_keys);
        m_program->run({}, std::move(use));
        services().clear();
    }

    LocalBackend m_backend;
    std::optional<ProgramUnderTest> m_program;
    // Each start is a separate process, so what the program stores here is lost afterwards.
    const std::shared_ptr<MemoryKeyStore> m_keys = [] {
        auto keys = std::make_shared<MemoryKeyStore>();
        keys->secrets[u"database_password"_s] = QString(128, u'k');
        return keys;
    }();
};

QTEST_APPLESS_MAIN(StoredSignInTest)
#include "stored_sign_in_test.moc"
