#pragma once

#include "core/async/clock.h"

#include <QUrl>

// Where the picture of the user's organization is; empty while none is to be shown.
class OrganizationLogoUrlHolder {
    ValuePublisher<QUrl> m_logoUrl{QUrl()};

public:
    OrganizationLogoUrlHolder(QUrl avatarService, std::shared_ptr<Clock> clock);

    const ValueStream<QUrl> logoUrl = m_logoUrl;

    // Nothing until the organization is known.
    std::optional<qint64> organizationId() const { return m_organizationId; }

    // Every address differs from the last, so that a new picture isn't taken for the old one.
    void setLogoOrganizationId(qint64 id);
    void refreshLogo();

    // The logo was deleted.
    void clearLogoSelection() { m_logoUrl.set({}); }

private:
    QUrl m_avatarService;
    std::shared_ptr<Clock> m_clock;
    std::optional<qint64> m_organizationId;
};
