#pragma once

#include "core/async/newest_request.h"
#include "core/messaging/live_connection.h"
#include "feature/organization/domain/organization_logo_url_holder.h"
#include "feature/organization/domain/organization_user_repository.h"

// The signed-in user's organization, shared by all views. It is fetched after each login, and
// retried until the service replies.
class OwnOrganization : public KeptAlive {
    ValuePublisher<std::optional<UserOrganization>> m_organization{std::nullopt};

public:
    OwnOrganization(std::shared_ptr<OrganizationUserRepository> users,
        std::shared_ptr<OrganizationLogoUrlHolder> logo, std::shared_ptr<Clock> clock);

    // Null until the service has replied. Without a name if the user belongs to no organization.
    const ValueStream<std::optional<UserOrganization>> organization = m_organization;

    [[nodiscard]] Subscription followLogins(const LiveConnection& connection);

    // Fetches the organization again, since the user may have lost the administrator's rights. Also
    // updates `organization`.
    Task<bool> isStillAdministrator();

private:
    Task<ApiResult<UserOrganization>> load(std::chrono::seconds untilNextAttempt);
    bool update(const ApiResult<UserOrganization>& reply);

    std::shared_ptr<OrganizationUserRepository> m_users;
    std::shared_ptr<OrganizationLogoUrlHolder> m_logo;
    std::shared_ptr<Clock> m_clock;
    NewestRequest m_loads;
    Subscription m_nextAttempt;
};
