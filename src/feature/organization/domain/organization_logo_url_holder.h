#pragma once

#include "core/async/clock.h"

#include <QUrl>

// The URL of the organization's logo. Empty if there is no logo to show.
class OrganizationLogoUrlHolder {
    ValuePublisher<QUrl> m_logoUrl{QUrl()};

public:
    OrganizationLogoUrlHolder(QUrl avatarService, std::shared_ptr<Clock> clock);

    const ValueStream<QUrl> logoUrl = m_logoUrl;

    // Null until the organization is known.
    std::optional<qint64> organizationId() const { return m_organizationId; }

    // Each call makes a new URL, so that a changed logo isn't taken from a cache.
    void setLogoOrganizationId(qint64 id);
    void refreshLogo();

    // Called after the logo was deleted.
    void clearLogoSelection() { m_logoUrl.set({}); }

private:
    QUrl m_avatarService;
    std::shared_ptr<Clock> m_clock;
    std::optional<qint64> m_organizationId;
};
