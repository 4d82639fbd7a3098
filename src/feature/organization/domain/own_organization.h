#pragma once

#include "core/messaging/qv_client.h"
#include "feature/organization/domain/organization_logo_url_holder.h"
#include "feature/organization/domain/user_organization.h"

// The signed-in user's organization, for all who show something of it. The service is asked after
// each login and, as long as it doesn't answer, again and again.
class OwnOrganization : public KeptAlive {
    ValuePublisher<UserOrganization> m_organization{{}};

public:
    OwnOrganization(std::shared_ptr<OrganizationUserRepository> users,
        std::shared_ptr<OrganizationLogoUrlHolder> logo, std::shared_ptr<Clock> clock);

    // Without a name, and not the administrator's, until the service has answered.
    const ValueStream<UserOrganization> organization = m_organization;

    [[nodiscard]] Subscription followLogins(const QVClient& client);

private:
    Task<> load(std::chrono::seconds untilNextAttempt);

    std::shared_ptr<OrganizationUserRepository> m_users;
    std::shared_ptr<OrganizationLogoUrlHolder> m_logo;
    std::shared_ptr<Clock> m_clock;
    int m_attempt = 0; // an answer to an older one is too late
    Subscription m_nextAttempt;
};
