#include "feature/organization/domain/own_organization.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

static constexpr std::chrono::seconds firstPause = 10s;

OwnOrganization::OwnOrganization(std::shared_ptr<OrganizationUserRepository> users,
    std::shared_ptr<OrganizationLogoUrlHolder> logo, std::shared_ptr<Clock> clock)
    : m_users(std::move(users))
    , m_logo(std::move(logo))
    , m_clock(std::move(clock))
{
}

Subscription OwnOrganization::followLogins(const QVClient& client)
{
    return client.authState.subscribe([this](QVAuthState state) {
        if (state == QVAuthState::authenticated)
            std::ignore = load(firstPause);
    });
}

Task<> OwnOrganization::load(std::chrono::seconds untilNextAttempt)
{
    m_nextAttempt = {};
    const int attempt = ++m_attempt;
    const auto answer = co_await m_users->userOrganization();
    if (attempt != m_attempt || take(answer))
        co_return;
    m_nextAttempt
        = m_clock->after(untilNextAttempt, [=, this] { std::ignore = load(2 * untilNextAttempt); });
}

Task<bool> OwnOrganization::isStillAdministrator()
{
    const auto answer = co_await m_users->userOrganization();
    take(answer);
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
    logError(QStringLiteral("OwnOrganization: it isn't known"), *answer.error().error);
    const auto* refusal = answer.error().as<HttpFailure>();
    const bool isInNone = refusal && refusal->statusCode == 403;
    if (isInNone) {
        m_organization.set(UserOrganization());
        m_logo->clearLogoSelection();
    }
    return isInNone;
}
