#include "await.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "feature/settings/domain/account_settings.h"

#include <QJsonDocument>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QByteArray switchEntry(const char* name, const char* value)
{
    return R"({"type": "switch", "name": "%1", "value": "%2", "modified": "false"})"_ba
        .replace("%1", name)
        .replace("%2", value);
}

static HttpReply replyWith(const QByteArrayList& entries)
{
    return {.status = 200, .body = R"({"result": {"settings": [)" + entries.join(',') + "]}}"};
}

static HttpReply settingsReply(const char* privacy, const char* readStatus, const char* consent)
{
    return replyWith({switchEntry("im_privacy", privacy), switchEntry("im_read_status", readStatus),
        switchEntry("terms_commercial_england", consent)});
}

// The settings of the user's account, which are stored on the server.
class AccountSettingsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void findsTheSwitchesAmongOtherEntries_data()
    {
        const QByteArray consent = switchEntry("terms_commercial_england", "ON");
        const QByteArray status = switchEntry("im_read_status", "on");
        const QByteArray privacy = switchEntry("im_privacy", "ON");
        const auto group = [](const QByteArray& items) {
            return R"({"type": "group", "name": "", "items": [%1]})"_ba.replace("%1", items);
        };
        const QByteArray unknown = R"({"type": "link"}, {"name": "im_privacy"}, 5)";
        QTest::addColumn<QByteArrayList>("entries");
        QTest::addColumn<bool>("isReadable");
        QTest::newRow("alone") << QByteArrayList{privacy, status, consent} << true;
        QTest::newRow("grouped") << QByteArrayList{group(privacy + ',' + status), consent} << true;
        QTest::newRow("others") << QByteArrayList{unknown, privacy, status, consent} << true;
        QTest::newRow("twice") << QByteArrayList{privacy, switchEntry("im_privacy", "OFF"), status,
            consent} << true;
        QTest::newRow("too deep") << QByteArrayList{privacy, group(group(status)), consent}
                                  << false;
        QTest::newRow("missing") << QByteArrayList{privacy, status} << false;
    }

    void findsTheSwitchesAmongOtherEntries()
    {
        QFETCH(QByteArrayList, entries);
        QFETCH(bool, isReadable);
        m_http->reply = replyWith(entries);
        const ApiResult<UserSettings> settings = await(m_repository->load());
        QCOMPARE(settings.has_value(), isReadable);
        if (isReadable)
            QCOMPARE(*settings, (UserSettings{true, false, true}));
    }

    // They may have been changed on another device.
    void aChangeKeepsTheOtherSettings()
    {
        AccountSettings& settings = loadedSettings();
        m_http->reply = settingsReply("ON", "OFF", "ON");
        await(settings.change(&UserSettings::commercialConsent, true));
        QCOMPARE(
            m_http->requests.back().url.path(), u"/settings/user,12345/slot,virdan-settings"_s);
        QCOMPARE(lastBody(),
            (QJsonObject{{u"im_privacy"_s, u"ON"_s}, {u"im_read_status"_s, u"OFF"_s},
                {u"terms_commercial_england"_s, u"ON"_s}}));
        QCOMPARE(settings.state.value().settings, (UserSettings{true, false, true}));
    }

    void noOldSettingsAreShownWhileNewOnesAreLoaded()
    {
        AccountSettings& settings = loadedSettings();
        std::vector<AccountSettingsState> states;
        const auto subscription = settings.state.subscribe(
            [&](const AccountSettingsState& state) { states.push_back(state); });
        m_http->reply = settingsReply("OFF", "ON", "OFF");
        await(settings.load());
        QCOMPARE(states.at(1), (AccountSettingsState{.isBusy = true}));
        QCOMPARE(states.back(), (AccountSettingsState{UserSettings{false, true, false}}));
    }

    void afterAFailureSettingsAreLoadedBeforeTheNextChange()
    {
        AccountSettings& settings = loadedSettings();
        m_http->reply.reset(); // the server may have received the change
        await(settings.change(&UserSettings::privacy, false));
        QCOMPARE(settings.state.value(), (AccountSettingsState{UserSettings{true, true, false}}));

        m_http->requests.clear();
        m_http->reply = settingsReply("OFF", "ON", "OFF");
        await(settings.change(&UserSettings::commercialConsent, true));
        QCOMPARE(m_http->requests.size(), 2u);
        QCOMPARE(lastBody()[u"im_privacy"_s], u"OFF"_s);
    }

    void aFailureStaysLongEnoughToBeSeen()
    {
        m_http->reply.reset();
        m_settings = std::make_shared<AccountSettings>(m_repository, m_clock);
        await(m_settings->load());
        QVERIFY(m_settings->state.value().hasFailed);
        const Task<> again = m_settings->loadAgain();
        m_clock->advance(999ms);
        QVERIFY(m_settings->state.value().isBusy);
        m_clock->advance(1ms);
        QCOMPARE(m_settings->state.value(), (AccountSettingsState{.hasFailed = true}));
    }

    // The settings are unknown if, for example, another view couldn't load them.
    void aChangeLoadsUnknownSettingsFirst()
    {
        AccountSettings& settings = loadedSettings();
        m_http->reply.reset();
        await(settings.load());
        await(settings.change(&UserSettings::privacy, false));
        QCOMPARE(settings.state.value(), (AccountSettingsState{.hasFailed = true}));
        m_http->requests.clear();
        m_http->reply = settingsReply("ON", "OFF", "OFF");
        await(settings.change(&UserSettings::readStatus, true));
        QCOMPARE(m_http->requests.size(), 2u);
        QCOMPARE(lastBody()[u"im_privacy"_s], u"ON"_s);
        QCOMPARE(lastBody()[u"im_read_status"_s], u"ON"_s);
    }

private:
    AccountSettings& loadedSettings()
    {
        m_http->reply = settingsReply("ON", "ON", "OFF");
        m_settings = std::make_shared<AccountSettings>(m_repository, m_clock);
        await(m_settings->load());
        return *m_settings;
    }

    QJsonObject lastBody() const
    {
        return QJsonDocument::fromJson(m_http->requests.back().body).object();
    }

    const std::shared_ptr<FakeHttpTransport> m_http = std::make_shared<FakeHttpTransport>();
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    const std::shared_ptr<AccountSettingsRepository> m_repository
        = std::make_shared<AccountSettingsRepository>(
            fakeApiHttpClient(m_http), SignedInUser{12345});
    std::shared_ptr<AccountSettings> m_settings;
};

QTEST_GUILESS_MAIN(AccountSettingsTest)
#include "account_settings_test.moc"
