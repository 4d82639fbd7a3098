/*
 * Fetches the signed-in user's organization with a single GET request and reads the reply into a
 * UserOrganization.
 */
#include "feature/organization/domain/user_organization.h"

#include "core/api/json_fields.h"

using namespace Qt::StringLiterals;

Task<ApiResult<UserOrganization>> OrganizationUserRepository::userOrganization()
{
    const ApiRequest request{.method = "GET", .path = {u"v1"_s, u"user"_s, u"organization"_s}};
    // The reader turns the reply's JSON into the value of the returned ApiResult.
    co_return co_await m_http.send(request, [](const QJsonObject& result) {
        const JsonFields fields(result);
        return UserOrganization{
            .organizationName = fields.text(u"organizationName"_s),
            .isAdmin = fields.truth(u"isAdmin"_s),
            .organizationId = fields.integer(u"organizationId"_s),
        };
    });
}
