/*
 * Gives a PersonFailure its two texts: the enumerator's name from what(), and a translated
 * sentence from message(). Some kinds share a sentence, so only the name tells them apart.
 */
#include "feature/organization/domain/person_failure.h"

#include <QCoreApplication>
#include <QMetaEnum>

namespace {
// Provides the translation context for the messages below. Renaming it detaches their existing
// translations.
struct PersonFailures {
    Q_DECLARE_TR_FUNCTIONS(PersonFailures)
};
}

const char* PersonFailure::what() const noexcept
{
    // Finds the name through Qt's meta-object, so it needs Q_ENUM in the header. The result is
    // null for a value outside the enum.
    return QMetaEnum::fromType<Kind>().valueToKey(kind);
}

std::optional<QString> PersonFailure::message() const
{
    switch (kind) {
    case UserInOtherOrganizationFailure:
        return PersonFailures::tr(
            "User with the provided number has already joined another organization");
    case UserNumberNotFoundFailure:
        return PersonFailures::tr("User with the provided QV number does not exist");
    case ResetPersonPasswordFailure:
    case AdminPasswordResetFailure:
        return PersonFailures::tr("Failed to reset password");
    case RemovePersonFailure:
        return PersonFailures::tr("Failed to remove user");
    case RemoveOwnAccountFailure:
        return PersonFailures::tr("To remove your account, ask another administrator");
    case RemoveOwnAdminRightsFailure:
        return PersonFailures::tr(
            "To remove your administrator privileges, ask another administrator");
    case ChangePersonRoleFailure:
    case ChangePersonDataFailure:
        return PersonFailures::tr("Failed to change user data");
    }
    // Reached only if the kind is none of the enumerators.
    return {};
}
