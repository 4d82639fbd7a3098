#include "fakes/packages_session.h"
#include "feature/packages/presentation/packages_cubit.h"
#include "polish_texts.h"
#include "view_under_test.h"

#include <QQmlExpression>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QUrl view(const QString& name)
{
    return QUrl(u"qrc:/qt/qml/Orvo/Packages/%1.qml"_s.arg(name));
}

static QVariantMap withOverview(const PackageOverview& overview)
{
    return {{u"overview"_s, QVariant::fromValue(overview)}};
}

static void show(const ViewUnderTest& view, const PackageOverview& overview)
{
    view.root()->setProperty("overview", QVariant::fromValue(overview));
}

class PackagesPageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void textsHavePluralForms()
    {
        const PackagesSession session;
        const std::map<int, std::pair<QString, QString>> leftAccounts{
            {0, {u"You have no more accounts"_s, u"Nie masz więcej kont"_s}},
            {1, {u"You have only 1 account left"_s, u"Zostało Ci tylko 1 konto"_s}},
            {3, {u"You have only 3 accounts left"_s, u"Zostały Ci tylko 3 konta"_s}},
            {9, {u"You have only 9 accounts left"_s, u"Zostało Ci tylko 9 kont"_s}},
        };
        const std::map<int, std::pair<QString, QString>> overdueDays{
            {0, {u"today"_s, u"dzisiaj"_s}},
            {1, {u"1 day ago"_s, u"1 dzień temu"_s}},
            {2, {u"2 days ago"_s, u"2 dni temu"_s}},
            {5, {u"5 days ago"_s, u"5 dni temu"_s}},
        };
        const auto check = [&](const QString& toUse, const QString& whole, auto inLanguage) {
            const ViewUnderTest card(view(u"PackageStatusCard"_s), withOverview({}));
            for (const auto& [count, words] : leftAccounts) {
                show(card, {.unusedAccounts = count});
                const QString text = inLanguage(words) + toUse;
                QVERIFY2(card.find(text), qPrintable(text));
            }
            const ViewUnderTest notice(view(u"InvoiceOverdueBox"_s), withOverview({}));
            for (const auto& [days, words] : overdueDays) {
                show(notice, {.isExpired = true, .daysToExpiration = -days, .freeAccounts = 5});
                const QString text = whole.arg(inLanguage(words));
                QVERIFY2(notice.find(text), qPrintable(text));
            }
        };
        QTranslator english;
        QVERIFY(
            english.load(u":/i18n/orvo_en.qm"_s) && QCoreApplication::installTranslator(&english));
        check(u" to use."_s, u"Your invoice was due %1. Free accounts until it is paid: 5."_s,
            [](const auto& words) { return words.first; });
        QCoreApplication::removeTranslator(&english);
        const PolishTexts polish;
        check(u" do użycia."_s,
            u"Termin płatności faktury minął %1. Liczba darmowych kont do czasu opłacenia: 5."_s,
            [](const auto& words) { return words.second; });
    }

    void thePackageIsShownAndBought()
    {
        const PackagesSession session;
        ViewUnderTest page(view(u"PackagesPage"_s), {{u"width"_s, 1256}, {u"height"_s, 800}});
        QVERIFY(page.isShown());
        QVERIFY(page.find(u"You have only 3 accounts left to use."_s));
        session.clock->advance(1s);
        QVERIFY(page.find(u"<b>Start</b>"_s));
        QVERIFY(page.find(u"100 zł"_s) && !page.find(u"900 zł"_s));
        auto* cubit = page.root()->property("cubit").value<PackagesCubit*>();
        QSignalSpy opened(
            navigatorOf(qmlEngine(page.root())), SIGNAL(pushRequested(QString, QVariant)));

        cubit->togglePlanType();
        QVERIFY(page.find(u"900 zł"_s) && !page.find(u"100 zł"_s));
        cubit->changeInput(InvoiceInput::CompanyName, u"A"_s);
        page.click(u"Extend"_s);
        QTRY_VERIFY(
            page.find(u"Organization name is too short, it should have at least 2 characters"_s));
        QCOMPARE(session.http->changes().size(), 0);

        cubit->changeInput(InvoiceInput::CompanyName, u"Chalks"_s);
        QVERIFY(cubit->state().hasChanges());
        session.http->answer(u"virdanStoreInvoiceData"_s, {}, 500);
        page.click(u"Extend"_s);
        QVERIFY(page.find(u"Something went wrong, try again."_s));
        QCOMPARE(cubit->state().input(InvoiceInput::CompanyName).value, u"Chalks"_s);
        QCOMPARE(opened.size(), 0);

        session.http->answer(u"virdanStoreInvoiceData"_s, R"({"result": {}})");
        page.click(u"Extend"_s);
        QCOMPARE(opened.size(), 1);
        QCOMPARE(opened[0][0], u"paymentStatusObserverDialog"_s);
        QVERIFY(!cubit->state().hasChanges());
        QVERIFY(!page.find(u"Something went wrong, try again."_s));

        session.http->answer(u"virdanSubscriptionsInfo"_s,
            PackagesSession::threePackages().replace(
                "\"id\": \"business\", \"r", "\"id\": \"team\", \"r"));
        session.http->answer(u"virdanGetInvoiceData"_s,
            R"({"result": {"data": {"wantInvoice": true, "name": "Chalks", "email": "b@crayons.test",
                "country": "Poland", "postalCode": "90-001", "city": "Lodz", "street": "Long 1"}}})");
        cubit->changeInput(InvoiceInput::City, u"Elsewhere"_s);
        cubit->toggleWantInvoice();
        session.endPayment(uR"({"success": true})"_s);
        QCOMPARE(cubit->state().input(InvoiceInput::City).value, u"Elsewhere"_s);
        QCOMPARE(cubit->state().wantInvoice, false);
        QCOMPARE(cubit->state().input(InvoiceInput::CompanyName).value, u"Chalks"_s);
        QCOMPARE(cubit->state().input(InvoiceInput::Email).value, u"b@crayons.test"_s);
        QCOMPARE(cubit->state().overview.currentPlan.id, u"team"_s);
        QVERIFY(page.find(u"50 zł"_s));
        QCOMPARE(cubit->state().planType, PackagePlanType::Monthly);
    }

    void aSecondPressBuysNothing()
    {
        const PackagesSession session;
        PackagesCubit cubit;
        const PackagePlan plan = cubit.state().overview.currentPlan;
        session.http->pause.emplace();
        cubit.submitCompanyBillingForm(plan);
        cubit.submitCompanyBillingForm(cubit.state().overview.otherPlans[1]);
        cubit.changeInput(InvoiceInput::City, u"Elsewhere"_s);
        cubit.togglePlanType();
        QVERIFY(cubit.state().isBusy());
        QCOMPARE(cubit.state().input(InvoiceInput::City).value, u"Lodz"_s);
        session.http->pause->completeOnce(true);
        QCOMPARE(session.pages->opened.size(), 1);
        QCOMPARE(session.http->requests.back().body, R"({"subId":"business","subPeriod":"M"})");
        cubit.submitCompanyBillingForm(plan); // the dialog for the payment isn't open yet
        QCOMPARE(session.pages->opened.size(), 1);
        QTRY_VERIFY(!cubit.state().isBusy()); // although the package isn't paid yet
    }

    void otherPagesShowAnOverdueInvoice()
    {
        const PackagesSession session;
        const QDateTime end = session.clock->now().toUTC().addDuration(-50h);
        session.http->answer(u"virdanSubscriptionsInfo"_s,
            PackagesSession::threePackages(
                ", \"expiration_time\": \"" + end.toString(Qt::ISODate).toLatin1() + '"'));
        const ViewUnderTest notice(view(u"InvoiceOverdueNotice"_s));
        QVERIFY(session.http->requests.empty()); // the organization's scheme isn't loaded yet
        QCOMPARE(notice.root()->implicitHeight(), 0);
        std::ignore = services().resolve<OrganizationSchemeStore>()->load();
        QVERIFY(notice.root()->implicitHeight() > 0);
        QVERIFY(
            notice.find(u"Your invoice was due 2 days ago. Free accounts until it is paid: 5."_s));

        session.http->answer(u"virdanSubscriptionsInfo"_s, PackagesSession::threePackages());
        session.endPayment(uR"({"success": true})"_s);
        QCOMPARE(notice.root()->implicitHeight(), 0);
    }

    void onlyAdministratorsMayOpenThePage()
    {
        const PackagesSession session;
        session.http->answer(u"organization"_s,
            R"({"result": {"organizationName": "Crayons", "organizationId": 1, "isAdmin": false}})");
        const ViewUnderTest page(view(u"InvoiceOverdueNotice"_s));
        QSignalSpy left(
            navigatorOf(qmlEngine(page.root())), SIGNAL(goRequested(QString, QVariant)));
        std::ignore = services().resolve<OwnOrganization>()->isStillAdministrator();
        session.http->requests.clear();
        QQmlComponent component(qmlEngine(page.root()), view(u"PackagesPage"_s));
        const std::unique_ptr<QObject> forbidden(component.create());
        QTRY_COMPARE(left.size(), 1);
        QCOMPARE(left[0][0], u"/conversations"_s);
        QVERIFY(session.http->requests.empty());
    }

    void peopleAreAddedWhileAnAccountIsFree()
    {
        const PackagesSession session;
        const auto accounts = [&](int unused) {
            session.http->answer(u"virdanCompanyInfo"_s,
                R"({"result": {"info": {"registered_accounts": 5, "unused_accounts": )"
                    + QByteArray::number(unused) + "}}}");
        };
        const ViewUnderTest gate(view(u"AddPersonGate"_s));
        QSignalSpy opened(
            navigatorOf(qmlEngine(gate.root())), SIGNAL(pushRequested(QString, QVariant)));
        const auto ask = [&] {
            QQmlExpression(qmlContext(gate.root()), gate.root(), u"requestAddPerson(5)"_s)
                .evaluate();
        };
        const auto attached
            = [&](int dialog) { return opened[dialog][1].value<QVariant>().toMap(); };

        accounts(1);
        ask();
        ask(); // a double click
        QCOMPARE(opened.size(), 1);
        QCOMPARE(opened[0][0], u"addUserDialog"_s);
        QCOMPARE(attached(0), (QVariantMap{{u"groupId"_s, 5}}));

        session.clock->advance(1s);
        accounts(0);
        ask();
        QCOMPARE(opened[1][0], u"accountLimitReachedErrorDialog"_s);
        const ViewUnderTest dialog(view(u"AddUserToGroupDialog"_s), attached(1));
        QVERIFY(dialog.find(
            u"Organization Plan Person Limit Exceeded. Your organization has reached the maximum "
            "number of people allowed in the current plan. To invite new people, an upgrade is "
            "required."_s));

        // A reply after the timeout opens nothing.
        session.clock->advance(1s);
        accounts(1);
        const auto slow = std::make_shared<Promise<std::optional<QString>>>();
        session.authorization->pending = slow;
        ask();
        session.clock->advance(5s);
        QCOMPARE(attached(2)[u"message"_s], u"An error occurred. Please try again later"_s);
        slow->completeOnce(u"token"_s);
        QCOMPARE(opened.size(), 3);
        session.authorization->pending = {};
        session.clock->advance(1s);
        ask();
        QCOMPARE(opened.size(), 4);

        // A reply that arrives after the user has opened another page opens nothing.
        session.clock->advance(1s);
        const auto late = std::make_shared<Promise<std::optional<QString>>>();
        session.authorization->pending = late;
        ask();
        session.router->moveTo(u"/my-profile"_s);
        late->completeOnce(u"token"_s);
        QCOMPARE(opened.size(), 4);
    }
};

QTEST_MAIN(PackagesPageTest)
#include "packages_page_test.moc"
