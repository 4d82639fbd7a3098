/*
 * Lets a person who isn't in a company yet list the invitations to its units and accept one. Both
 * routes go through one wrapper, which checks the number and password, then that the account is
 * still waiting to migrate, and only then calls the handler. Accepting clears that state, so
 * afterwards both routes answer 409. The invitations live in the company, and listing them changes
 * nothing.
 */
#include "services.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

// Returns the account with the number and password of the request's "Authorization" header, or
// null.
static Account* accountToMigrate(Company& company, const Request& request)
{
    const auto header = request.headers.value("authorization");
    if (!header.startsWith("Basic "))
        return nullptr;
    // Skips the 6 characters of "Basic ". The number ends at the first colon and everything after
    // it is the password, further colons included.
    const auto credentials = QString::fromUtf8(QByteArray::fromBase64(header.mid(6)));
    auto* account = company.find(credentials.section(u':', 0, 0));
    return account && account->password == credentials.section(u':', 1) ? account : nullptr;
}

// The sender and the receiver must be accounts of `company`, because the results of find() are
// dereferenced directly. The time is written in UTC, so 0 would become "1970-01-01T00:00:00Z".
static QJsonObject invitationEntry(Company& company, const UnitInvitation& invitation)
{
    const auto& sender = *company.find(invitation.sender);
    const auto& organization = company.organizationOf(sender);
    return {
        {u"inviteId"_s, invitation.id},
        {u"invitedMasterId"_s, company.find(invitation.receiver)->personId()},
        {u"organization"_s,
            QJsonObject{{u"organizationId"_s, organization.id},
                {u"companyId"_s, organization.companyId()}, {u"name"_s, organization.name}}},
        {u"invitedBy"_s,
            QJsonObject{{u"masterId"_s, sender.personId()},
                {u"qvNumber"_s, QString::number(sender.number)}, {u"name"_s, sender.name}}},
        {u"time"_s, QDateTime::fromSecsSinceEpoch(invitation.time, Qt::UTC).toString(Qt::ISODate)},
    };
}

static Reply accept(Backend& backend, Account& account, qint64 id)
{
    Company& company = backend.company;
    const auto invitation
        = std::ranges::find_if(company.unitInvitations, [&](const UnitInvitation& other) {
              // The receiver must match too: the id of somebody else's invitation gets the same
              // 404 as an id that doesn't exist.
              return other.id == id && other.receiver == account.number;
          });
    if (invitation == company.unitInvitations.end())
        return errorReply(404, notFound, u"There is no such invitation"_s);
    const auto& group = *company.scheme.find(invitation->unit);
    // A copy, because it is still needed for publishScheme() below, when the invitation has been
    // removed from the list.
    const auto organization = group.organization;
    // Checked before anything is changed, so after a refusal the account and its invitations are
    // as before and the person can try again.
    if (backend.packages.freeAccounts(organization) == 0)
        return errorReply(409, limitReached, u"No free account"_s);
    account.refusal = 0;
    account.organization = organization;
    company.moveToUnit(company.scheme.firstForPeople(organization, group.id), account);
    // Drops the account's other invitations as well, including those from other organizations.
    // This invalidates the iterator `invitation`, so it must come after its last use.
    company.unitInvitations.removeIf(
        [&](const UnitInvitation& other) { return other.receiver == account.number; });
    backend.messaging.publishScheme(organization);
    return jsonReply({});
}

void addAccountMigration(Backend& backend)
{
    Company& company = backend.company;
    const auto route = [&](const QByteArray& method, const QString& path,
                           const std::function<Reply(Account&, const Request&)>& handler) {
        // The handler is copied into the route's function, since the parameter refers to a
        // temporary object that is gone when requests arrive.
        backend.rest.route(method, u"/web/api/ravn/v1/user/invite"_s + path,
            [=, &company](const Request& request) {
                auto* account = accountToMigrate(company, request);
                if (!account)
                    return errorReply(401, notAuthorized, u"Wrong number or password"_s);
                if (!account->is(Refusal::migrationRequired))
                    return errorReply(409, alreadyMigrated, u"Already in a company"_s);
                return handler(*account, request);
            });
    };
    route("GET", {}, [&](const Account& account, const Request&) {
        // Without invitations the payload is an empty array, not an error.
        QJsonArray invitations;
        for (const auto& invitation : company.unitInvitations) {
            if (invitation.receiver == account.number)
                invitations.append(invitationEntry(company, invitation));
        }
        return jsonReply({{u"payload"_s, invitations}});
    });
    route("POST", u"/(\\d+)/accept"_s, [&](Account& account, const Request& request) {
        return accept(backend, account, request.parts[0].toLongLong());
    });
}
