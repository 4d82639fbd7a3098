/*
 * Checks that changes to an organization's groups and people reach both the service and the scheme
 * held in memory. A scripted service takes the place of the server: make() queues its replies,
 * runs one change to its end and leaves the requests in a log that takeAsked() returns and
 * empties. The edits work on the same store that shown() prints, so the printed tree tells what a
 * change did. The later tests cover lost and refused replies, where a newly loaded scheme can
 * decide the result.
 */
#include "await.h"
#include "fakes/fake_clock.h"
#include "fakes/scripted_services.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/organization/domain/person_failure.h"
#include "feature/registration/domain/account_failure.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Groups 1, 2 and 4 are on the top level and group 3 is inside group 2. Other tests build variants
// with QByteArray::replace(), which changes nothing when the text isn't found, so a change of
// spacing or field order here must be repeated there.
static const QByteArray scheme = R"({"id":1,"name":"Crayons","companyId":"7","groups":[
    {"groupId":1,"name":"Office","order":1,"people":[
        {"id":11,"name":"Anna","surname":"Wax","pseudonym":"","label":"Anna Wax"},
        {"id":12,"name":"Jan","surname":"Lead","pseudonym":"","label":"Jan Lead","blocked":true}]},
    {"groupId":2,"name":"Works","order":2,"groups":[{"groupId":3,"name":"Paint","order":1}]},
    {"groupId":4,"name":"Store","order":3,"groups":[]}]})";

// Prints each group with its people and, in brackets, its subgroups.
static QString print(const SchemeGroups& groups)
{
    // Works holding Paint becomes "Works (Paint)" and a blocked Jan becomes "Jan!". The call for
    // subgroups repeats these steps one level down, so the brackets nest with the depth.
    QStringList texts;
    for (const SchemeGroup& group : groups) {
        QString text = group.name;
        for (const SchemePerson& person : group.people)
            text += u' ' + person.name + (person.blocked ? u"!"_s : QString());
        if (!group.groups.empty())
            text += u" ("_s + print(group.groups) + u')';
        texts.append(text);
    }
    return texts.join(u", "_s);
}

class OrganizationEditsTest : public QObject {
    Q_OBJECT

    std::shared_ptr<ScriptedServices> m_services;
    std::shared_ptr<FakeApiAuthorization> m_authorization;
    std::shared_ptr<OrganizationSchemeStore> m_store;
    std::shared_ptr<OrganizationEdits> m_edits;

    QString shown() const { return print(m_store->groups()); }

    // Makes a change while the service sends these replies.
    ApiResult<> make(std::function<Task<ApiResult<>>(OrganizationEdits&)> change,
        std::deque<std::optional<HttpReply>> replies)
    {
        // Drops the requests of init() or of an earlier change, so that a later takeAsked() holds
        // only those of this change.
        m_services->takeAsked();
        m_services->replies = std::move(replies);
        return await(change(*m_edits));
    }

private Q_SLOTS:
    void init()
    {
        // Qt Test calls init() before each test and each row of test data, so they all start from
        // the same scheme and no change carries over.
        m_services = std::make_shared<ScriptedServices>();
        const ApiHttpClient http
            = fakeApiHttpClient(m_services, ApiHeader::authorization, u"token"_s);
        m_authorization = std::static_pointer_cast<FakeApiAuthorization>(http.authorization);
        const auto clock = std::make_shared<FakeClock>();
        const auto people = std::make_shared<OrganizationUserRepository>(http);
        const auto own = std::make_shared<OwnOrganization>(
            people, std::make_shared<OrganizationLogoUrlHolder>(QUrl(), clock), clock);
        m_store = std::make_shared<OrganizationSchemeStore>(
            std::make_shared<OrganizationSchemeRepository>(http), own);
        m_edits = std::make_shared<OrganizationEdits>(
            std::make_shared<OrganizationGroupRepository>(http), people, m_store);
        m_services->replies = {ScriptedServices::result(scheme)};
        QVERIFY(await(m_store->load()));
        QCOMPARE(shown(), u"Office Anna Jan!, Works (Paint), Store"_s);
    }

    void changesAppearInTheScheme()
    {
        // This reply says nothing about a group or person, so the result of a rename, move or
        // removal has to come from the request.
        const HttpReply done = ScriptedServices::result("{}");
        QVERIFY(make([](auto& edits) { return edits.addGroup(u"office"_s, {}); },
            {ScriptedServices::result(R"({"groupId":5,"name":"office","ordinalNumber":4})")}));
        QCOMPARE(m_services->takeAsked(),
            QStringList{uR"(POST /v1/organization/group {"name":"office"})"_s});
        QVERIFY(make([](auto& edits) { return edits.addGroup(u"Wax"_s, 3); },
            {ScriptedServices::result(
                R"({"groupId":6,"name":"Wax","ordinalNumber":1,"parentGroupId":3})")}));
        QVERIFY(make([](auto& edits) { return edits.renameGroup(4, u"<b>HR</b>"_s); }, {done}));
        // A blocked person stays blocked after the move.
        QVERIFY(make([](auto& edits) { return edits.movePersonToGroup(12, 4); }, {done}));
        QCOMPARE(shown(), u"Office Anna, Works (Paint (Wax)), <b>HR</b> Jan!, office"_s);
        QVERIFY(make([](auto& edits) { return edits.removeGroup(6); }, {done}));
        QVERIFY(make([](auto& edits) { return edits.removeGroup(3); }, {done}));
        QVERIFY(make([](auto& edits) { return edits.removePerson(11); }, {done}));
        QCOMPARE(shown(), u"Office, Works, <b>HR</b> Jan!, office"_s);
        QVERIFY(m_services->takeAsked().size() == 1); // the scheme isn't loaded again
    }

    void theServicesReplyDecidesTheGroup()
    {
        // This reply has no parentGroupId, so the new group goes under the requested parent, group
        // 3. The next reply names group 6 although the move asked for group 4, and Jan ends up in
        // group 6.
        QVERIFY(make([](auto& edits) { return edits.addGroup(u"Wax"_s, 3); },
            {ScriptedServices::result(R"({"groupId":6,"name":"Wax","ordinalNumber":1})")}));
        QVERIFY(make([](auto& edits) { return edits.movePersonToGroup(12, 4); },
            {ScriptedServices::result(R"({"groupId":6,"personId":12})")}));
        QCOMPARE(shown(), u"Office Anna, Works (Paint (Wax Jan!)), Store"_s);
    }

    void aTemplatesGroupsMayShareAnId()
    {
        // Both groups arrive with the id 0. The repository has to give each its own id, otherwise
        // a lookup by id couldn't tell Till from Store.
        m_services->replies = {ScriptedServices::result(
            R"({"templates":[{"templateId":1,"templateName":"Shop","groups":[
                {"groupId":0,"name":"Till","order":1,"groups":[]},
                {"groupId":0,"name":"Store","order":2,"groups":[]}]}]})")};
        const auto schemes
            = std::make_shared<OrganizationSchemeRepository>(fakeApiHttpClient(m_services));
        const auto templates = await(schemes->getSchemeTemplates());
        const SchemeGroups& groups = templates->at(0).scheme.groups();
        QVERIFY(groups[0].id != 0 && groups[1].id != 0);
        QVERIFY(groups[0].id != groups[1].id);
    }

    void changesFailWithoutAConnection()
    {
        const auto back = std::make_shared<Promise<std::optional<QString>>>();
        m_authorization->pending = back;
        for (const auto& change : std::vector<std::function<Task<ApiResult<>>(OrganizationEdits&)>>{
                 [](auto& edits) { return edits.renameGroup(4, u"HR"_s); },
                 [](auto& edits) { return edits.removePerson(11); },
                 [](auto& edits) { return edits.addNewPerson(3, {}); }})
            QVERIFY(!make(change, {}));
        // The token was held back while the changes ran and arrives after they have failed. None
        // of them may be sent now.
        back->completeOnce(u"token"_s);
        QVERIFY(m_services->takeAsked().isEmpty());
    }

    void aTakenNameIsNotSent()
    {
        // The inner lambda copies the name and the parent, because it runs after add() has
        // returned. Both calls below give the same closure type, which lets the braced list hold
        // them.
        const auto add = [](const QString& name, std::optional<qint64> parent) {
            return [=](auto& edits) { return edits.addGroup(name, parent); };
        };
        // Office is on the top level and Paint inside group 2, so the loaded scheme is enough to
        // fail and no reply is queued.
        for (const auto& taken : {add(u"Office"_s, {}), add(u"Paint"_s, 2)}) {
            const ApiResult<> answer = make(taken, {});
            QVERIFY(answer.error().as<GroupNameTakenFailure>());
            QVERIFY(m_services->takeAsked().isEmpty());
        }
        // The other group with this name is on another level.
        std::ignore = make(add(u"Paint"_s, {}), {ScriptedServices::refusal(403)});
        // The refusal doesn't matter here: a POST as the first request shows that the name was let
        // through.
        QVERIFY(m_services->takeAsked().first().startsWith(u"POST"_s));
    }

    void theSchemeIsCheckedAfterALostReply_data()
    {
        QTest::addColumn<std::optional<HttpReply>>("reply");
        QTest::addColumn<bool>("hasHappened");
        QTest::newRow("lost, done") << std::optional<HttpReply>() << true;
        QTest::newRow("lost, not done") << std::optional<HttpReply>() << false;
        QTest::newRow("500, done") << std::optional(ScriptedServices::refusal(500)) << true;
        const HttpReply inUse{400, {}, R"({"result":{"status":2,"appStatus":4}})"};
        QTest::newRow("refused") << std::optional(inUse) << false;
    }

    void theSchemeIsCheckedAfterALostReply()
    {
        QFETCH(std::optional<HttpReply>, reply);
        QFETCH(bool, hasHappened);
        // The scheme contains a person with this name in any case. Only the email address tells
        // whether it is the new person.
        const HttpReply now = ScriptedServices::result(QByteArray(scheme).replace(
            R"("name":"Paint","order":1)", R"("name":"Paint","order":1,"people":[{"id":13,
                "name":"Eva","surname":"Red","pseudonym":"","label":""}])"));
        const HttpReply eva = ScriptedServices::result(
            R"({"personId":13,"qvNumber":"13","name":"Eva",
            "surname":"Red","profession":"","gender":0,"email":")"
            + QByteArray(hasHappened ? "Eva" : "other")
            + R"(@orvo.test","active":false,"permissions":[],"group":{"id":3,"name":"Paint"}})");
        const NewPersonForm form{
            .data = {.name = u"Eva"_s, .surname = u"Red"_s}, .email = u"eva@orvo.test"_s};
        const ApiResult<> answer
            = make([=](auto& edits) { return edits.addNewPerson(3, form); }, {reply, now, eva});
        QCOMPARE(answer.has_value(), hasHappened);
        // error() may only be read after a failure, which the first condition ensures. An
        // AccountFailure is a clear refusal, so the details of person 13 aren't requested and the
        // count is 2 instead of 3.
        const bool isRefused = !answer && answer.error().template as<AccountFailure>();
        QCOMPARE(m_services->takeAsked().size(), isRefused ? 2 : 3);
        QCOMPARE(shown(), u"Office Anna Jan!, Works (Paint Eva), Store"_s);
    }

    void aRefusalReloadsTheScheme()
    {
        // Person 11 is missing from the new scheme, so the removal counts as done despite the 404.
        const HttpReply now = ScriptedServices::result(
            QByteArray(scheme).replace(R"("id":11,"name":"Anna")", R"("id":15,"name":"Hanna")"));
        QVERIFY(make([](auto& edits) { return edits.removePerson(11); },
            {ScriptedServices::refusal(404), now}));
        QCOMPARE(shown(), u"Office Hanna Jan!, Works (Paint), Store"_s);

        // Built from the original scheme, so Anna is back in place of Hanna. Finding Sales there
        // doesn't turn the 409 into a success, unlike the missing person above.
        const HttpReply later = ScriptedServices::result(QByteArray(scheme).replace(
            R"("name":"Store","order":3,"groups":[])", R"("name":"Sales","order":3,"people":[])"));
        QVERIFY(!make([](auto& edits) { return edits.addGroup(u"Sales"_s, {}); },
            {ScriptedServices::refusal(409), later}));
        QCOMPARE(shown(), u"Office Anna Jan!, Works (Paint), Sales"_s);
    }

    void aRefusalChangesNothing()
    {
        const ApiResult<> answer = make([](auto& edits) { return edits.removePerson(11); },
            {ScriptedServices::refusal(403), ScriptedServices::result(scheme)});
        QVERIFY(answer.error().is<PersonFailure>(PersonFailure::RemoveOwnAccountFailure));
        QCOMPARE(shown(), u"Office Anna Jan!, Works (Paint), Store"_s);
    }

    // Every refusal for a removed group removes it from the scheme.
    void aRefusalShowsThatAGroupWasRemoved()
    {
        // The search text begins with the comma before Store and contains the line break and
        // indent of the scheme above. Taking the comma too keeps the JSON valid.
        const HttpReply now = ScriptedServices::result(QByteArray(scheme).replace(R"(,
    {"groupId":4,"name":"Store","order":3,"groups":[]})",
            ""));
        const HttpReply wrongFields{
            400, {}, R"({"result":{"status":6,"appStatus":1,"invalidFields":["email"]}})"};
        QVERIFY(!make([](auto& edits) { return edits.addNewPerson(4, {}); }, {wrongFields}));
        // Wrong fields say nothing about the group, so the scheme isn't requested again.
        QCOMPARE(m_services->takeAsked().size(), 1);
        for (const auto& change : std::vector<std::function<Task<ApiResult<>>(OrganizationEdits&)>>{
                 [](auto& edits) { return edits.addNewPerson(4, {}); },
                 [](auto& edits) { return edits.inviteExistingUser(4, u"12"_s); },
                 [](auto& edits) { return edits.renameGroup(4, u"HR"_s); },
                 [](auto& edits) { return edits.updateGroupPermissions(4, {}); }}) {
            // The turn before removed Store, so the full scheme is loaded first. Otherwise the
            // comparison below would hold even if the refusal changed nothing.
            m_services->replies = {ScriptedServices::result(scheme)};
            QVERIFY(await(m_store->load()));
            QVERIFY(!make(change, {ScriptedServices::refusal(404), now}));
            QCOMPARE(shown(), u"Office Anna Jan!, Works (Paint)"_s);
        }
    }

    // Only administrators create a scheme for a company that has none.
    void aNewCompanyGetsAScheme()
    {
        for (const bool isAdmin : {false, true}) {
            const QByteArray own = R"({"organizationName":"Crayons","organizationId":1,"isAdmin":)"
                + QByteArray(isAdmin ? "true}" : "false}");
            m_services->takeAsked();
            // The replies follow the steps of load(): no scheme, the own organization, the request
            // that creates a scheme, the scheme itself. Without administrator rights the last two
            // aren't used. Both turns share one store, so the second succeeds only if the
            // organization is asked for again.
            m_services->replies = {ScriptedServices::refusal(403), ScriptedServices::result(own),
                ScriptedServices::result("{}"), ScriptedServices::result(scheme)};
            QCOMPARE(await(m_store->load()).has_value(), isAdmin);
            QCOMPARE(
                m_services->takeAsked().contains(uR"(POST /v1/template {"templateId":null})"_s),
                isAdmin);
        }
    }
};

QTEST_GUILESS_MAIN(OrganizationEditsTest)
#include "organization_edits_test.moc"
