#include "device.h"

using namespace Qt::StringLiterals;

// A signed-in user who sends requests to the organization service.
class Member : public Device {
public:
    Member(const LocalBackend& backend, quint32 number, const QString& password = u"orvo"_s)
        : Device(backend, number, {}, password)
        , m_address(u"http://"_s + backend.address() + u"/web/api/ravn/v1/"_s)
        , m_token("IMToken " + next<QVAccessTokenMessage>().accessToken.toLatin1())
    {
        countUntilPong<QVPongMessage>();
        packets.clear();
    }

    struct Reply {
        int http = 0;
        QJsonObject result;
    };

    Reply ask(const char* method, const QString& path, const QJsonObject& body = {}) const
    {
        const auto reply = ::ask(m_address + path, method, QJsonDocument(body).toJson(),
            {{"Authorization", m_token}, {"Content-Language", "pl"}});
        return {reply.status, QJsonDocument::fromJson(reply.body)[u"result"].toObject()};
    }

    int refusal(const char* method, const QString& path, const QJsonObject& body = {}) const
    {
        return ask(method, path, body).http;
    }

    // Returns the group with this path, such as "Biuro/Kadry".
    QJsonObject group(const QString& path) const
    {
        QJsonObject found = ask("GET", u"organization"_s).result;
        for (const auto& name : path.split(u'/')) {
            const auto groups = found[u"groups"].toArray();
            const auto next = std::ranges::find_if(
                groups, [&](const QJsonValue& group) { return group[u"name"] == name; });
            found = next == groups.end() ? QJsonObject() : (*next).toObject();
        }
        return found;
    }

    QString idOf(const QString& path) const
    {
        return QString::number(group(path)[u"groupId"].toInteger());
    }

    QString addressOf(const QString& groupPath) const
    {
        return u"organization/group/"_s + idOf(groupPath);
    }

private:
    QString m_address;
    QByteArray m_token;
};

static QStringList labelsOf(const QJsonObject& group)
{
    QStringList labels;
    for (const auto& person : group[u"people"].toArray())
        labels.append(person[u"label"].toString());
    return labels;
}

static QString addressOf(const QJsonValue& personId)
{
    return u"organization/person/%1"_s.arg(personId.toInteger());
}

static QVLoginFailureReason refusalOf(
    const LocalBackend& backend, quint32 number, const QString& password = u"orvo"_s)
{
    return Device(backend, number, {}, password).next<QVLoginFailedGenericMessage>().reason;
}

class OrganizationServiceTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aPersonIsAddedAndRemoved()
    {
        LocalBackend backend;
        const Member anna(backend, 12345);
        Member jan(backend, 67890);
        const QJsonObject maria{{u"name"_s, u"Anna Maria"_s}, {u"surname"_s, u"Kot"_s},
            {u"gender"_s, QJsonValue()}, {u"profession"_s, u"Magazynierka"_s},
            {u"email"_s, u"maria@orvo.example"_s}, {u"phone"_s, u"+48600700800"_s},
            {u"isAdmin"_s, false}, {u"permissions"_s, QJsonArray()}};
        const auto people = anna.addressOf(u"Magazyn"_s) + u"/person"_s;
        const auto added = anna.ask("POST", people, maria);
        QCOMPARE(added.http, 200);
        jan.next<QVServerContactListChangedMessage>();
        QCOMPARE(labelsOf(anna.group(u"Magazyn"_s)), QStringList{u"Anna Maria Kot"_s});
        const auto again = anna.ask("POST", people, maria).result;
        QCOMPARE(again[u"status"].toInt(), 2);
        QCOMPARE(again[u"appStatus"].toInt(), 4);

        const auto person = addressOf(added.result[u"id"]);
        const auto record = [&] { return anna.ask("GET", person).result; };
        QCOMPARE(record()[u"surname"].toString(), u"Kot"_s);
        QCOMPARE(record()[u"active"].toBool(), false);
        const auto number = record()[u"qvNumber"].toString();
        const auto password = backend.lastSecret();
        QCOMPARE(refusalOf(backend, number.toUInt(), password),
            QVLoginFailureReason::loginFailedReasonNeedTermsAcceptation);
        QCOMPARE(call(backend, u"/login/api/companyWorker/acceptTerms"_s, "POST",
                     "qvNumber=" + number.toLatin1() + "&temporaryPassword=" + password.toLatin1()
                         + "&newPassword=orvo&terms_accepted=1")
                     .http,
            200);
        const Member worker(backend, number.toUInt());
        QCOMPARE(record()[u"active"].toBool(), true);
        QCOMPARE(worker.refusal("GET", u"organization"_s), 403);

        QCOMPARE(anna.ask("POST", person + u"/resetPassword"_s).http, 200);
        QCOMPARE(refusalOf(backend, number.toUInt(), backend.lastSecret()),
            QVLoginFailureReason::loginFailedReasonTemporaryPassword);

        QCOMPARE(anna.ask("DELETE", person).http, 200);
        QTRY_COMPARE(worker.socket.state(), QAbstractSocket::UnconnectedState);
        QCOMPARE(worker.refusal("GET", u"user/organization"_s), 401);
        QCOMPARE(labelsOf(anna.group(u"Magazyn"_s)), QStringList());
        QCOMPARE(anna.ask("POST", people, maria).http, 200); // the e-mail address can be used again
    }

    void peopleWithoutAnOrganizationCanBeInvited()
    {
        const LocalBackend backend;
        const Member anna(backend, 12345);
        const auto invite = [&](const QString& number) {
            const auto reply
                = anna.ask("POST", anna.addressOf(u"Magazyn"_s) + u"/invite/"_s + number);
            return std::pair(reply.result[u"status"].toInt(), reply.result[u"appStatus"].toInt());
        };
        QCOMPARE(invite(u"999"_s), std::pair(3, 0));
        QCOMPARE(invite(u"33333"_s), std::pair(6, 16)); // in another organization
        QCOMPARE(invite(u"20005"_s), std::pair(6, 17)); // a deleted account
        QCOMPARE(invite(u"20012"_s), std::pair(0, 0));
        const Member zofia(backend, 33333); // her organization has no free account
        const auto refused
            = zofia.ask("POST", zofia.addressOf(u"Biuro"_s) + u"/invite/20012"_s).result;
        QCOMPARE(refused[u"status"].toInt(), 7);

        const auto invitations = u"/web/api/ravn/v1/user/invite"_s;
        const auto authorization = "Basic " + QByteArray("20012:orvo").toBase64();
        QCOMPARE(call(backend, invitations + u"/3/accept"_s, "POST", {}, authorization).http, 200);
        QCOMPARE(labelsOf(anna.group(u"Magazyn"_s)).size(), 1);
    }

    void invalidChangesOfTheSchemeAreRefused()
    {
        const LocalBackend backend;
        const Member anna(backend, 12345);
        const auto boss = anna.group(u"Zarząd"_s)[u"people"][0][u"id"];
        const auto painter = anna.group(u"Produkcja/Lakiernia"_s)[u"people"][0][u"id"];
        const auto painters = anna.addressOf(u"Produkcja/Lakiernia"_s);
        const auto plant = anna.addressOf(u"Produkcja"_s);
        const auto numberOf
            = [](const QJsonValue& person) { return u"/person/%1"_s.arg(person.toInteger()); };
        const QJsonObject name{{u"name"_s, u"Zmiana 1"_s}};
        QCOMPARE(anna.refusal("DELETE", painters), 409);
        QCOMPARE(anna.refusal("DELETE", plant), 409);
        QCOMPARE(anna.refusal("POST", painters, name), 409);
        QCOMPARE(anna.refusal("PUT", plant + numberOf(painter)), 409);
        QCOMPARE(anna.refusal("PUT", painters + numberOf(1)), 404);
        QCOMPARE(anna.refusal("DELETE", addressOf(boss)), 403);
        QCOMPARE(anna.refusal("PUT", addressOf(boss) + u"/permissions"_s), 403);
        QCOMPARE(anna.refusal("POST", u"template"_s, {{u"templateId"_s, 1}}), 409);
        QCOMPARE(Member(backend, 67890).refusal("GET", u"organization"_s), 403);

        const auto shift = anna.ask("POST", plant, name).result;
        QCOMPARE(shift[u"parentGroupId"].toInteger(), anna.idOf(u"Produkcja"_s).toLongLong());
        QCOMPARE(shift[u"ordinalNumber"].toInt(), 4);
        const auto moved
            = anna.ask("PUT", anna.addressOf(u"Produkcja/Zmiana 1"_s) + numberOf(painter)).result;
        QCOMPARE(moved[u"groupId"], shift[u"groupId"]);
        QCOMPARE(labelsOf(anna.group(u"Produkcja/Zmiana 1"_s)), QStringList{u"Piotr Wiśniewski"_s});

        const QJsonArray groups{
            QJsonObject{{u"type"_s, u"READ_UNIT"_s}, {u"targetGroupId"_s, shift[u"groupId"]}}};
        const auto permissions = painters + u"/permissions"_s;
        QCOMPARE(anna.ask("GET", permissions).result[u"payload"][0][u"type"], u"READ_ALL"_s);
        std::ignore
            = anna.ask("PUT", permissions, {{u"readAll"_s, false}, {u"permissions"_s, groups}});
        QCOMPARE(anna.ask("GET", permissions).result[u"payload"].toArray(), groups);
    }

    void aNewCompanyChoosesATemplate()
    {
        LocalBackend backend;
        Member boss(backend, registerCompany(backend), u"orvo1234"_s);
        QCOMPARE(boss.refusal("GET", u"organization"_s), 403);
        const auto templates = boss.ask("GET", u"template"_s).result[u"templates"].toArray();
        QVERIFY(templates.size() >= 3);
        for (const auto& choice : templates) {
            const QJsonObject id{{u"templateId"_s, choice[u"templateId"]}};
            QCOMPARE(boss.refusal("POST", u"template"_s, id), 200);
            boss.next<QVServerContactListChangedMessage>();
            auto first = boss.ask("GET", u"organization"_s).result[u"groups"][0].toObject();
            QCOMPARE(first[u"name"], choice[u"groups"][0][u"name"]);
            while (first.contains(u"groups"))
                first = first[u"groups"][0].toObject();
            QCOMPARE(labelsOf(first), QStringList{u"Ola Kot"_s});
        }
        QCOMPARE(boss.refusal("POST", u"template"_s, {{u"templateId"_s, QJsonValue()}}), 200);
        QCOMPARE(boss.ask("GET", u"organization"_s).result[u"groups"].toArray().size(), 1);
    }

    void membersOfADeletedOrganizationCannotSignIn()
    {
        const LocalBackend backend;
        const Member zofia(backend, 33333); // in another organization
        const Member jan(backend, 67890);
        const Member anna(backend, 12345);
        QCOMPARE(anna.ask("DELETE", u"organization"_s).http, 200);
        QTRY_COMPARE(jan.socket.state(), QAbstractSocket::UnconnectedState);
        QCOMPARE(refusalOf(backend, 67890), QVLoginFailureReason::loginFailedReasonDeleted);
        QCOMPARE(zofia.refusal("GET", u"organization"_s), 200);
    }

private:
    // Returns the number of the new company's administrator.
    static quint32 registerCompany(LocalBackend& backend)
    {
        const auto service = u"http://"_s + backend.address() + u"/login/api/companyAccount"_s;
        QByteArray token;
        const auto send = [&](const QString& step, const QByteArray& form) {
            const auto reply = ask(service + step, "POST", form,
                {{"Content-Type", "application/x-www-form-urlencoded"}, {"Authorization", token}});
            return QJsonDocument::fromJson(reply.body)[u"result"].toObject();
        };
        token = send({},
            "email=ola@firma.pl&phone=%2B48 600100200&password=orvo1234&terms_accepted=true&"
            "name=Ola&surname=Kot&companyName=Firma&companyEmail=biuro@firma.pl")
                    [u"authorizationToken"]
                        .toString()
                        .toLatin1();
        send(u"/confirmPhone"_s, "token=" + backend.lastSecret().toLatin1());
        const auto made = send(u"/confirmEmail"_s, "token=" + backend.lastSecret().toLatin1());
        return quint32(made[u"qvNr"].toInteger());
    }
};

QTEST_GUILESS_MAIN(OrganizationServiceTest)
#include "organization_service_test.moc"
