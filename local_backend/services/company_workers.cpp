#include "services.h"

using namespace Qt::StringLiterals;

static QString field(const Request& request, const QString& name)
{
    return request.form.queryItemValue(name, QUrl::FullyDecoded);
}

// Returns the account if `passwordField` contains its current password, or null.
static Account* accountOf(Company& company, const Request& request, const QString& passwordField)
{
    auto* account = company.find(field(request, u"qvNumber"_s));
    return account && account->password == field(request, passwordField) ? account : nullptr;
}

static void setPassword(Company& company, Account& account, const QString& password)
{
    account.password = password;
    if (account.refusal == int(Refusal::temporaryPassword))
        account.refusal = 0;
    company.changed();
}

// Changes passwords of users who aren't signed in.
void addCompanyWorkers(Backend& backend)
{
    static constexpr int maxRecoveries = 5;
    const auto recoveries = std::make_shared<QHash<quint32, int>>();
    Company& company = backend.company;
    Outbox& outbox = backend.outbox;

    backend.rest.route(
        "POST", u"/login/api/companyWorker/updatePassword"_s, [&](const Request& request) {
            auto* account = accountOf(company, request, u"oldPassword"_s);
            if (!account)
                return errorReply(400, rejected, u"Wrong password"_s);
            setPassword(company, *account, field(request, u"newPassword"_s));
            return jsonReply({});
        });
    backend.rest.route(
        "POST", u"/login/api/companyWorker/acceptTerms"_s, [&](const Request& request) {
            auto* account = accountOf(company, request, u"temporaryPassword"_s);
            if (!account || field(request, u"terms_accepted"_s) != u"1")
                return errorReply(400, rejected, u"Wrong password, or terms not accepted"_s);
            if (account->refusal == int(Refusal::termsNotAccepted))
                account->refusal = 0;
            setPassword(company, *account, field(request, u"newPassword"_s));
            return Reply{.body = {}};
        });
    backend.rest.route("POST", u"/login/api/companyWorker/recoverPassword"_s,
        [&company, &outbox, recoveries](const Request& request) {
            auto* account = company.find(field(request, u"email"_s));
            if (!account || account->is(Refusal::deleted))
                return errorReply(400, rejected, u"No such account"_s, {{u"appStatus"_s, 1}});
            if (++(*recoveries)[account->number] > maxRecoveries)
                return errorReply(400, rejected, u"Too many SMS"_s, {{u"appStatus"_s, 11}});
            outbox.send(
                account->phone, u"Your temporary password is "_s + company.renewPassword(*account));
            return jsonReply({});
        });
}
