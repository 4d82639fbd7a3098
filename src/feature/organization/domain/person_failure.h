/*
 * Carries the reason for a refused change as a kind, from which both texts are derived.
 */
#pragma once

#include "core/api/api_result.h"

#include <QObject>

// The service refused to add, change or remove a person of the organization.
class PersonFailure : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        UserInOtherOrganizationFailure,
        UserNumberNotFoundFailure,
        ResetPersonPasswordFailure,
        AdminPasswordResetFailure,
        RemovePersonFailure,
        RemoveOwnAccountFailure,
        RemoveOwnAdminRightsFailure,
        ChangePersonRoleFailure,
        ChangePersonDataFailure,
    };
    // Makes the enumerators' names available at run time, which what() relies on. It needs the
    // Q_GADGET above.
    Q_ENUM(Kind)

    PersonFailure(Kind failureKind)
        : kind(failureKind)
    {
    }

    const char* what() const noexcept override;
    std::optional<QString> message() const override;

    Kind kind;
};
