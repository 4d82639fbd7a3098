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
    backend.rest.route("GET", u"/web/api/ravn/v1/user/group"_s, [&](const Request& request) {
        const auto* account = backend.callerOf(request);
        if (!account)
            return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
        QJsonArray names;
        for (auto id = account->department; id != 0;) {
            const auto department
                = std::ranges::find(backend.company.departments, id, &Department::id);
            if (department == backend.company.departments.end())
                break;
            names.prepend(department->name);
            id = department->parent;
        }
        return jsonReply({{u"parentGroupNames"_s, names}});
    });
}
