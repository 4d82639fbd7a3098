#include "services.h"

using namespace Qt::StringLiterals;

void addOrganization(Backend& backend)
{
    backend.rest.route("GET", u"/web/api/ravn/v1/user/organization"_s, [&](const Request& request) {
        const auto* account
            = backend.messaging.accountOfToken(request.headers.value("authorization"));
        if (!account)
            return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
        return jsonReply({
            {u"organizationName"_s, backend.company.organization.name},
            {u"organizationId"_s, backend.company.organization.id},
            {u"isAdmin"_s, account->number == backend.company.organization.admin},
        });
    });
}
