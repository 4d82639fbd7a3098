/*
 * Holds the organization's name and logo together with the user's administrator flag as one value
 * for QML, and offers one action beside it. QML reads it all through the state property and hears
 * of changes by stateChanged.
 */
#pragma once

#include "core/platform/desktop/external_url_opener.h"
#include "core/state/state_holder.h"
#include "feature/organization/domain/own_organization.h"

#include <QtQml/qqmlregistration.h>

// The user's organization, as the main navigation shows it.
struct OrganizationAdminStatus {
    Q_GADGET
    QML_VALUE_TYPE(organizationAdminStatus)
    Q_PROPERTY(bool isAdmin MEMBER isAdmin)
    Q_PROPERTY(QString organizationName MEMBER organizationName)
    Q_PROPERTY(QUrl logoUrl MEMBER logoUrl)

public:
    bool isAdmin = false;
    QString organizationName;
    QUrl logoUrl;

    // Compares all three fields, so a new logo alone makes two values unequal.
    bool operator==(const OrganizationAdminStatus&) const = default;
};

class OrganizationHeaderCubit : public StateHolder<OrganizationAdminStatus> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(OrganizationAdminStatus state READ state NOTIFY stateChanged)

public:
    explicit OrganizationHeaderCubit(QObject* parent = nullptr);

    Q_INVOKABLE void openOffer();

private:
    std::shared_ptr<ExternalUrlOpener> m_pages;
    Subscription m_organization;
    Subscription m_logo;
};
