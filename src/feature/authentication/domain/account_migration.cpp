/*
 * Turns the kind of a migration failure into two texts: what() gives the name of the enum value
 * for logs, and message() gives a translated explanation for the user.
 */
#include "feature/authentication/domain/account_migration.h"

#include <QCoreApplication>
#include <QMetaEnum>

namespace {
// Provides tr() and its translation context. Translations are looked up under this name, so
// renaming it would lose them.
struct AccountMigrationFailures {
    Q_DECLARE_TR_FUNCTIONS(AccountMigrationFailures)
};
}

const char* AccountMigrationFailure::what() const noexcept
{
    // The name comes from the static meta-object, so the pointer stays valid after the failure is
    // destroyed.
    return QMetaEnum::fromType<Kind>().valueToKey(kind);
}

std::optional<QString> AccountMigrationFailure::message() const
{
    // Without a default branch, compilers can warn when a new kind has no text.
    switch (kind) {
    case AccountAlreadyMigratedFailure:
        return AccountMigrationFailures::tr(
            "Your QV account has already been successfully migrated to Orvo. Please log "
            "in to the app again");
    case MigrationAuthorizationFailure:
        return AccountMigrationFailures::tr(
            "An authorization error occurred. To continue with the migration, please log "
            "in again and start the process anew. We apologize for the inconvenience.");
    case OrganizationAccountLimitFailure:
        return AccountMigrationFailures::tr(
            "Unable to accept the invitation due to the account limit reached in the "
            "selected organization. Please contact the inviting person for further "
            "information");
    case MigrationDataIncompleteFailure:
        return AccountMigrationFailures::tr(
            "Before migrating your account, required information such as name, email, "
            "and phone number must be completed. Ensure the email and phone number are "
            "verified. This information must be completed in your current QV account "
            "before starting the migration process to Orvo.");
    }
    // Reached only by a value outside the enum, which gets no message.
    return {};
}
