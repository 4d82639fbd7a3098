#pragma once

#include "core/async/newest_answer.h"
#include "core/messaging/live_connection.h"
#include "feature/organization/domain/organization_logo_url_holder.h"
#include "feature/organization/domain/organization_user_repository.h"

// The signed-in user's organization, for all who show something of it. The service is asked after
// each login and, as long as it doesn't answer, again and again.
class OwnOrganization : public KeptAlive {
    ValuePublisher<std::optional<UserOrganization>> m_organization{std::nullopt};

public:
    OwnOrganization(std::shared_ptr<OrganizationUserRepository> users,
        std::shared_ptr<OrganizationLogoUrlHolder> logo, std::shared_ptr<Clock> clock);

    // Nothing until the service has answered. Who is in no organization has one without a name.
    const ValueStream<std::optional<UserOrganization>> organization = m_organization;

    [[nodiscard]] Subscription followLogins(const LiveConnection& connection);

    // Asks again: somebody may have taken the rights away. Whoever shows them learns it, too.
    Task<bool> isStillAdministrator();

private:
    Task<ApiResult<UserOrganization>> load(std::chrono::seconds untilNextAttempt);
    bool take(const ApiResult<UserOrganization>& answer);

    std::shared_ptr<OrganizationUserRepository> m_users;
    std::shared_ptr<OrganizationLogoUrlHolder> m_logo;
    std::shared_ptr<Clock> m_clock;
    NewestAnswer m_loads;
    Subscription m_nextAttempt;
};
