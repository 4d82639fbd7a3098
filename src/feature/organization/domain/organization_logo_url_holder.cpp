/*
 * Builds the logo's URL from the service's address, the organization's id and the current time,
 * and publishes it to the users of `logoUrl`.
 */
#include "feature/organization/domain/organization_logo_url_holder.h"

#include "core/log/log.h"

#include <QUrlQuery>

using namespace Qt::StringLiterals;

OrganizationLogoUrlHolder::OrganizationLogoUrlHolder(
    QUrl avatarService, std::shared_ptr<Clock> clock)
    : m_avatarService(std::move(avatarService))
    , m_clock(std::move(clock))
{
}

void OrganizationLogoUrlHolder::setLogoOrganizationId(qint64 id)
{
    m_organizationId = id;
    refreshLogo();
}

void OrganizationLogoUrlHolder::refreshLogo()
{
    // Without an id there is nothing to build, so the published URL stays as it is.
    if (!m_organizationId)
        return;
    QUrl address = m_avatarService;
    // With the path "/avatar" and id 7: "/avatar/organization,7/s,100x100".
    address.setPath(u"%1/organization,%2/s,100x100"_s.arg(address.path()).arg(*m_organizationId));
    address.setQuery({{u"dt"_s, m_clock->now().toString(u"yyyy-MM-ddTHH:mm:ss.zzz000"_s)}});
    logInfo(u"Changed org avatar to: "_s + address.toString());
    m_logoUrl.set(address);
}
