#include "fakes/contacts_session.h"
#include "fakes/fake_http_transport.h"
#include "fakes/memory_stores.h"
#include "feature/profile/domain/own_account_repository.h"
#include "feature/profile/presentation/edit_profile_cubit.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Changes to the user's own entry in the public directory.
class OwnDataTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void onlyChangesAreSentToTheDirectory_data()
    {
        QTest::addColumn<OwnProfileUpdate>("update");
        QTest::addColumn<QJsonObject>("json");
        const auto row = [](const char* name, const OwnProfileUpdate& update,
                             const QJsonObject& json) { QTest::newRow(name) << update << json; };
        row("nothing", {}, {});
        row("a blank name", {.name = u"  "_s, .surname = u""_s}, {{u"surname"_s, u""_s}});
        row("a day", {.birth = u"31/12/1999"_s}, {{u"birth"_s, u"1999-12-31T00:00:00Z"_s}});
        row("half a day", {.birth = u"12/1999"_s}, {});
        row("a gender", {.gender = Gender::woman}, {{u"gender"_s, 1}});
        row("no public address", {.phone = u""_s, .email = u""_s},
            {{u"phone"_s, u""_s}, {u"email"_s, u""_s}});
    }

    void onlyChangesAreSentToTheDirectory()
    {
        QFETCH(OwnProfileUpdate, update);
        QTEST(update.toJson(), "json");
    }

    void savingDoesNotWaitForAConnection()
    {
        const ContactsSession session;
        const auto http = std::make_shared<FakeHttpTransport>();
        http->reply = HttpReply{.status = 200, .body = R"({"result": {"channels": []}})"};
        const ApiHttpClient service = fakeApiHttpClient(http, ApiHeader::authorization, u"token"_s);
        services().substitute<OwnAccountRepository>(
            std::make_shared<OwnAccountRepository>(service, service, service, 12345));
        services().substitute(std::make_shared<OwnProfile>(session.client, session.user,
            std::make_shared<MemoryPreferencesStore>(), session.profiles, session.directory));
        session.profiles->profile = PublicProfile{
            .firstName = u"Anna"_s, .birthDate = QDate(1984, 5, 17), .city = u"Łódź"_s};
        EditProfileCubit form;
        form.cityChanged(u"Sopot"_s);
        http->requests.clear();

        auto& authorization = static_cast<FakeApiAuthorization&>(*service.authorization);
        const auto back = std::make_shared<Promise<std::optional<QString>>>();
        authorization.pending = back;
        form.save();
        QCOMPARE(form.state().status, DialogActionStatus::Error);
        back->completeOnce(u"token"_s);
        QVERIFY(http->requests.empty());

        http->reply.reset();
        form.save();
        QCOMPARE(form.state().status, DialogActionStatus::Error);
        // The change was stored, and only its reply was lost.
        session.profiles->profile->city = u"Sopot"_s;
        form.save();
        QCOMPARE(form.state().status, DialogActionStatus::Successful);
        QCOMPARE(http->requests.size(), 2u);
    }

    void onlyTheCityIsSent()
    {
        EditProfileState form;
        form.saved = {.firstName = u"Anna"_s,
            .lastName = u"Łęcka"_s,
            .birthDate = QDate(1984, 5, 17),
            .city = u"Łódź"_s,
            .phone = u"+48 600 100 345"_s, // in another program's format
            .gender = Gender::woman};
        form.name = form.name.edited(u"Anna"_s);
        form.surname = form.surname.edited(u"Łęcka"_s);
        form.birth = form.birth.edited(u"17/05/1984"_s);
        form.city = form.city.edited(u"Łódź"_s);
        form.publicPhone = form.publicPhone.edited(u"+48 600 100 345"_s);
        form.gender = Gender::woman;
        QVERIFY(!form.canSave());

        form.city = form.city.edited(u"Sopot"_s);
        QVERIFY(form.canSave());
        QVERIFY(!form.validated().hasErrors());
        QCOMPARE(form.update().toJson(), (QJsonObject{{u"city"_s, u"Sopot"_s}}));

        form.publicPhone = form.publicPhone.edited(u"+48 6"_s);
        QVERIFY(form.validated().hasErrors());
    }
};

QTEST_GUILESS_MAIN(OwnDataTest)
#include "own_data_test.moc"
