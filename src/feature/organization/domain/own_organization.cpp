/*
 * Keeps the signed-in user's organization up to date. Each nonzero connection number starts a
 * load, whose reply is published and also selects the logo. A load that fails for a reason other
 * than a 403 schedules the next one after a growing pause. isStillAdministrator() uses the same
 * load, so it replaces a waiting retry too.
 */
#include "feature/organization/domain/own_organization.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

static constexpr std::chrono::seconds firstPause = 10s;
static constexpr std::chrono::seconds maxPause = 5min;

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
    auto reply = co_await m_users->userOrganization();
    // A reply overtaken by a newer load neither publishes nor schedules a retry, as the newer load
    // does both. The caller still gets it.
    if (isNewest() && !update(reply)) {
        // The pauses are 10, 20, 40, 80 and 160 seconds, then 300 instead of 320, and stay there.
        m_nextAttempt = m_clock->after(untilNextAttempt,
            [=, this] { std::ignore = load(std::min(2 * untilNextAttempt, maxPause)); });
    }
    co_return reply;
}

Task<bool> OwnOrganization::isStillAdministrator()
{
    const auto reply = co_await load(firstPause);
    // A failed request counts as not being an administrator.
    co_return reply && reply->isAdmin;
}

// False if the request has to be repeated.
bool OwnOrganization::update(const ApiResult<UserOrganization>& reply)
{
    if (reply) {
        m_organization.set(*reply);
        m_logo->setLogoOrganizationId(reply->organizationId);
        return true;
    }
    logError(QStringLiteral("Unable to retrieve if user is Admin"), *reply.error().error);
    const auto* refusal = reply.error().as<HttpFailure>();
    // A 403 is a final answer: the user is in no organization. After other failures the last
    // published organization stays.
    const bool isInNone = refusal && refusal->statusCode == 403;
    if (isInNone) {
        m_organization.set(UserOrganization());
        m_logo->clearLogoSelection();
    }
    return isInNone;
}
