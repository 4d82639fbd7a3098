#include "feature/organization/domain/own_organization.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

static constexpr std::chrono::seconds firstPause = 10s;
static constexpr std::chrono::seconds longestPause = 5min;

OwnOrganization::OwnOrganization(std::shared_ptr<OrganizationUserRepository> users,
    std::shared_ptr<OrganizationLogoUrlHolder> logo, std::shared_ptr<Clock> clock)
    : m_users(std::move(users))
    , m_logo(std::move(logo))
    , m_clock(std::move(clock))
{
}

Subscription OwnOrganization::followLogins(const LiveConnection& connection)
{
    return connection.number.subscribe([this](int number) {
        if (number != 0)
            std::ignore = load(firstPause);
    });
}

Task<ApiResult<UserOrganization>> OwnOrganization::load(std::chrono::seconds untilNextAttempt)
{
    m_nextAttempt = {};
    const auto isNewest = m_loads.begin();
    auto answer = co_await m_users->userOrganization();
    if (isNewest() && !take(answer)) {
        m_nextAttempt = m_clock->after(untilNextAttempt,
            [=, this] { std::ignore = load(std::min(2 * untilNextAttempt, longestPause)); });
    }
    co_return answer;
}

Task<bool> OwnOrganization::isStillAdministrator()
{
    const auto answer = co_await load(firstPause);
    co_return answer && answer->isAdmin;
}

// False when it says nothing of the organization.
bool OwnOrganization::take(const ApiResult<UserOrganization>& answer)
{
    if (answer) {
        m_organization.set(*answer);
        m_logo->setLogoOrganizationId(answer->organizationId);
        return true;
    }
    logError(QStringLiteral("Unable to retrieve if user is Admin"), *answer.error().error);
    const auto* refusal = answer.error().as<HttpFailure>();
    const bool isInNone = refusal && refusal->statusCode == 403;
    if (isInNone) {
        m_organization.set(UserOrganization());
        m_logo->clearLogoSelection();
    }
    return isInNone;
}
