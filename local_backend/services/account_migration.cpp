#include "services.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

// The account that may move into a company, by the number and password of its request.
static Account* accountToMigrate(Company& company, const Request& request)
{
    const auto header = request.headers.value("authorization");
    if (!header.startsWith("Basic "))
        return nullptr;
    const auto credentials = QString::fromUtf8(QByteArray::fromBase64(header.mid(6)));
    auto* account = company.find(credentials.section(u':', 0, 0));
    return account && account->password == credentials.section(u':', 1) ? account : nullptr;
}

void addAccountMigration(Backend& backend)
{
    Company& company = backend.company;
    static constexpr int fullCompany = 2;
    const auto invitation = [](int id, const QString& organization) {
        return QJsonObject{
            {u"inviteId"_s, id},
            {u"invitedMasterId"_s, 1},
            {u"organization"_s,
                QJsonObject{{u"organizationId"_s, id}, {u"companyId"_s, u"1"_s},
                    {u"name"_s, organization}}},
            {u"invitedBy"_s,
                QJsonObject{
                    {u"masterId"_s, 1}, {u"qvNumber"_s, u"12345"_s}, {u"name"_s, u"Anna Łęcka"_s}}},
            {u"time"_s, u"2026-01-15T10:30:00Z"_s},
        };
    };

    backend.rest.route(
        "GET", u"/web/api/ravn/v1/user/invite"_s, [=, &company](const Request& request) {
            const auto* account = accountToMigrate(company, request);
            if (!account)
                return errorReply(401, notAuthorized, u"Wrong number or password"_s);
            if (account->refusal != int(Refusal::migrationRequired))
                return errorReply(409, alreadyMigrated, u"Already in a company"_s);
            return jsonReply({{u"payload"_s,
                QJsonArray{invitation(1, company.organizations.first().name),
                    invitation(fullCompany, u"A company without free accounts"_s)}}});
        });
    backend.rest.route("POST", u"/web/api/ravn/v1/user/invite/(\\d+)/accept"_s,
        [=, &company](const Request& request) {
            auto* account = accountToMigrate(company, request);
            if (!account)
                return errorReply(401, notAuthorized, u"Wrong number or password"_s);
            if (account->refusal != int(Refusal::migrationRequired))
                return errorReply(409, alreadyMigrated, u"Already in a company"_s);
            if (request.parts[0].toInt() == fullCompany)
                return errorReply(409, limitReached, u"No free account"_s);
            account->refusal = 0;
            company.changed();
            return jsonReply({});
        });
}
