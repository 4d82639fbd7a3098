#include "services.h"

using namespace Qt::StringLiterals;

void addOrganization(Backend& backend)
{
    backend.rest.route("GET", u"/web/api/ravn/v1/user/organization"_s, [&](const Request& request) {
        const auto* account = backend.callerOf(request);
        if (!account)
            return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
        const auto& organization = backend.company.organizationOf(*account);
        return jsonReply({
            {u"organizationName"_s, organization.name},
            {u"organizationId"_s, organization.id},
            {u"isAdmin"_s, account->number == organization.admin},
        });
    });
}
