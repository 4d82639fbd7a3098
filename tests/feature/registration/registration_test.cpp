#include "core/ui/cities/city_selection_cubit.h"
#include "core/ui/forms/error_messages.h"
#include "core/ui/l10n/language_repository.h"
#include "fakes/signed_out_services.h"
#include "feature/registration/presentation/company_sign_up_cubit.h"
#include "feature/registration/presentation/confirm_code_cubit.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using namespace SignUpInput;

void registerRegistration(FeatureRegistration& feature);

static const QByteArray industries = R"("profiles": {
    "12": {"profileName": "Budownictwo", "industries": {}},
    "3": {"profileName": "<b>IT</b>", "industries": {"9": "Sieci", "10": "Hosting"}}})";

// Sets the cubit's `flow` property, as the view does.
struct SignUpForm {
    SignUpForm() { cubit.setProperty("flow", QVariant::fromValue(&flow)); }

    QList<FieldError> errors(Name input) const { return cubit.state().input(input).errors(); }

    void fill()
    {
        for (const auto& [input, text] : std::initializer_list<std::pair<Name, QString>>{
                 {GivenName, u"Anna"_s}, {Email, u"anna+test@firma.pl"_s},
                 {PhoneNumber, u"+48600100200"_s}, {Password, u"haslo123"_s},
                 {RepeatPassword, u"haslo123"_s}, {CompanyName, u"Firma"_s},
                 {CompanyEmail, u"biuro@firma.pl"_s}, {Street, u"Długa"_s}})
            cubit.changeInput(input, text);
        cubit.changeConsent(AcceptTerms, true);
        cubit.changeConsent(AcceptPrivacy, true);
    }

    CompanySignUpFlowCubit flow;
    CompanySignUpCubit cubit;
};

class RegistrationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_services.emplace();
        registerRegistration(m_services->feature);
        registerCities(m_services->helper);
        m_services->accept(industries);
    }
    void cleanup() { m_services.reset(); }

    void anEmptyFormIsNotSent()
    {
        SignUpForm form;
        const size_t requests = m_services->http->requests.size();
        form.cubit.submitCompanySignUp();
        int marked = 0;
        for (const TextInput& input : form.cubit.state().inputs)
            marked += input.errors() == QList<FieldError>{FieldErrorKind::required};
        QCOMPARE(marked, 7);
        QVERIFY(form.cubit.state().lacksConsents());
        QVERIFY(!form.cubit.state().isLoading);
        QCOMPARE(m_services->http->requests.size(), requests);
        QVERIFY(!form.flow.state().hasChanges());

        form.cubit.changeInput(Email, u"a"_s);
        QVERIFY(form.flow.state().hasChanges());
        QVERIFY(form.errors(Email).isEmpty());
    }

    void theServiceGetsWhatWasTyped()
    {
        SignUpForm form;
        form.fill();
        form.cubit.chooseIndustry(1);
        form.cubit.chooseSubIndustry(0);
        form.cubit.chooseCity(u"Łódź (łódzkie, PL)"_s);
        m_services->secrets->failing = true; // the keyring isn't needed for this
        m_services->accept(R"("authorizationToken": "t1")");
        form.cubit.submitCompanySignUp();

        const HttpRequest& request = m_services->http->requests.back();
        QCOMPARE(request.url.path(), u"/api/companyAccount"_s);
        QUrlQuery sent(QString::fromLatin1(request.body));
        const auto value
            = [&](const QString& name) { return sent.queryItemValue(name, QUrl::FullyDecoded); };
        QCOMPARE(value(u"email"_s), u"anna+test@firma.pl"_s);
        QCOMPARE(value(u"phone"_s), u"+48 600100200"_s);
        QCOMPARE(value(u"terms_accepted"_s), u"true"_s);
        QCOMPARE(value(u"terms_commercial_accepted"_s), u"false"_s);
        QCOMPARE(value(u"companyProfileID"_s), u"3"_s);
        QCOMPARE(value(u"companyIndustryID"_s), u"9"_s);
        QCOMPARE(value(u"city"_s), u"Łódź (łódzkie, PL)"_s);
        QCOMPARE(value(u"street"_s), u"Długa "_s);
        QVERIFY(sent.hasQueryItem(u"surname"_s));
        QCOMPARE(sent.queryItems()[5].first, u"uid"_s);
        QCOMPARE(form.flow.state().step, 2);
        QCOMPARE(form.flow.authorizationToken(), u"t1"_s);
    }

    void aRefusalIsShownWhereItBelongs_data()
    {
        QTest::addColumn<QByteArray>("refusal");
        QTest::addColumn<QList<int>>("marked");
        QTest::addColumn<QString>("shown");
        const auto row = [](const char* name, const char* refusal, const QList<int>& marked,
                             const QString& shown = {}) {
            QTest::newRow(name) << QByteArray(refusal) << marked << shown;
        };
        row("fields", R"("status": 6, "appStatus": 1, "invalidFields": ["phone", "street", "x"])",
            {PhoneNumber, Street, House});
        row("only unknown fields", R"("status": 6, "appStatus": 1, "invalidFields": ["uid"])", {},
            u"Unknown error"_s);
        row("address in use", R"("status": 2, "appStatus": 4)", {Email});
        row("any other", R"("status": 2, "appStatus": 12)", {},
            u"Data verification failed, registration will not be completed. If the problem persists, contact the QV technical team via email support@orvo.example"_s);
        row("no reply", "", {}, u"Unknown error"_s);
    }

    void aRefusalIsShownWhereItBelongs()
    {
        QFETCH(QByteArray, refusal);
        QFETCH(QList<int>, marked);
        QFETCH(QString, shown);
        SignUpForm form;
        form.fill();
        if (refusal.isEmpty())
            m_services->http->reply.reset();
        else
            m_services->refuse(refusal);
        form.cubit.submitCompanySignUp();
        for (int input = 0; input < SignUpInput::count; ++input)
            QCOMPARE(!form.errors(Name(input)).isEmpty(), marked.contains(input));
        QCOMPARE(errorMessageFor(form.cubit.state().apiError), shown);
        QVERIFY(!form.cubit.state().isLoading);

        m_services->accept(R"("authorizationToken": "t1")"); // every field kept its text
        form.cubit.submitCompanySignUp();
        QCOMPARE(form.flow.state().step, 2);
    }

    void industriesKeepTheServicesOrderAndFollowTheLanguage()
    {
        m_services->http->reply.reset();
        SignUpForm form;
        QVERIFY(form.cubit.state().industries.isEmpty());
        m_services->accept(industries);
        form.cubit.loadMissingIndustries(); // the user opens the list
        QCOMPARE(
            form.cubit.state().industryNames(), (QStringList{u"Budownictwo"_s, u"<b>IT</b>"_s}));

        form.cubit.chooseIndustry(1);
        QCOMPARE(form.cubit.state().subIndustryNames(), (QStringList{u"Sieci"_s, u"Hosting"_s}));
        form.cubit.chooseSubIndustry(1);
        m_services->accept(R"("profiles": {"3": {"profileName": "IT", "industries": {
            "9": "Networks", "10": "Hosts"}}})");
        std::ignore = services().resolve<LanguageRepository>()->switchInterfaceLanguage();
        QCOMPARE(form.cubit.state().industryName(), u"IT"_s);
        QCOMPARE(form.cubit.state().subIndustryName(), u"Hosts"_s);

        form.cubit.chooseIndustry(-1);
        QCOMPARE(form.cubit.state().subIndustryNames(), QStringList());
        QCOMPARE(form.cubit.state().input(SubIndustry).value, QString());
    }

    void aChosenCityCountsUntilItIsEdited()
    {
        SignUpForm form;
        form.fill();
        form.cubit.changeInput(City, u"Łód"_s);
        form.cubit.submitCompanySignUp();
        QCOMPARE(form.errors(City), QList<FieldError>{FieldErrorKind::notInList});

        form.cubit.chooseCity(u"Łódź (łódzkie, PL)"_s);
        QVERIFY(!form.cubit.state().validated().hasErrors());
        form.cubit.changeInput(City, u"Łódź"_s);
        QVERIFY(form.cubit.state().validated().hasErrors());
        form.cubit.changeInput(City, {});
        QVERIFY(!form.cubit.state().validated().hasErrors());
    }

    void citiesAreSearchedOnceTypingPauses()
    {
        m_services->accept(R"("items": [{"code": "1", "id": "1", "label": "Łódź",
            "province": "łódzkie", "countrycode": "PL"}])");
        CitySelectionCubit cubit;
        for (const QString& text : {u"Łód"_s, u"Łódź"_s}) {
            cubit.changeText(text);
            m_services->clock->advance(299ms);
        }
        m_services->clock->advance(1ms);
        QCOMPARE(m_services->http->requests.size(), 1u);
        QCOMPARE(m_services->http->requests.back().url.toEncoded(),
            "http://service.test/id,cities?label=%C5%81%C3%B3d%C5%BA&limit=10"_ba);
        QCOMPARE(cubit.state().texts(), QStringList{u"Łódź (łódzkie, PL)"_s});

        cubit.changeText(u"Łó"_s);
        m_services->clock->advance(300ms);
        QVERIFY(cubit.state().texts().isEmpty());
        QCOMPARE(m_services->http->requests.size(), 1u);

        const auto search = [&](const QString& text) {
            cubit.changeText(text);
            m_services->clock->advance(300ms);
        };
        search(u"Łódź"_s);
        QVERIFY(!cubit.state().texts().isEmpty());
        m_services->refuse(R"("status": 1)");
        search(u"Sopot"_s); // a failed search clears the old suggestions
        QVERIFY(cubit.state().texts().isEmpty());
    }

    void aWrongCodeShowsTheAttemptsLeft()
    {
        CompanySignUpFlowCubit flow;
        flow.advanceToPhoneStep({.email = u"anna@firma.pl"_s}, u"t1"_s);
        ConfirmPhoneCubit cubit;
        cubit.setProperty("flow", QVariant::fromValue(&flow));
        cubit.confirmCode();
        QCOMPARE(cubit.state().code.errors(), QList<FieldError>{FieldErrorKind::required});

        for (const int left : {1, 0}) {
            m_services->refuse(
                R"("status": 2, "appStatus": 2, "trialsLeft": )" + QByteArray::number(left));
            cubit.changeCode(u"111111"_s);
            cubit.confirmCode();
            QCOMPARE(cubit.state().code.errors(),
                (QList<FieldError>{{FieldErrorKind::invalidCode, left}}));
        }

        m_services->accept(R"("authorizationToken": "t2")");
        cubit.resendCode();
        QCOMPARE(cubit.state().code.value, QString());
        QVERIFY(!cubit.state().isBusy() && !cubit.state().resendActive);
        m_services->clock->advance(5s);
        QVERIFY(cubit.state().resendActive);

        m_services->http->reply = HttpReply{.status = 200, .body = {}};
        cubit.changeCode(u"222222"_s);
        cubit.confirmCode();
        QCOMPARE(m_services->http->requests.back().headers.front().second, "t1"_ba);
        QCOMPARE(flow.state().step, 3);
    }

    void aFailedFirstSignInContinuesOnTheSignInPage()
    {
        CompanySignUpFlowCubit flow;
        QSignalSpy effects(&flow, &CompanySignUpFlowCubit::effect);
        flow.advanceToPhoneStep({.email = u"anna@firma.pl"_s, .password = u"haslo123"_s}, u"t1"_s);
        flow.advanceToEmailStep();
        ConfirmEmailCubit cubit;
        cubit.setProperty("flow", QVariant::fromValue(&flow));
        cubit.resendCode();
        QVERIFY(m_services->http->requests.back().headers.contains(
            {"content-type", "application/x-www-form-urlencoded"}));
        m_services->accept(R"("qvNr": 67890)");
        m_services->client->signInResult = FileStorageFailure(); // a full disk
        cubit.changeCode(u"111111"_s);
        cubit.confirmCode();
        QCOMPARE(m_services->client->signIns.back(),
            (SignInCredentials{{SignInIdentityType::numerical, u"67890"_s}, u"haslo123"_s}));
        QCOMPARE(effects.size(), 1);
        const auto attempt = effects[0][0].value<QVariant>().value<FailedSignIn>();
        QVERIFY(attempt.failure.as<FileStorageFailure>());
    }

private:
    std::optional<SignedOutServices> m_services;
};

QTEST_GUILESS_MAIN(RegistrationTest)
#include "registration_test.moc"
