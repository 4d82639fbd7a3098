#include "feature/authentication/domain/password_failure.h"

#include <QCoreApplication>
#include <QMetaEnum>

namespace {
struct PasswordFailures {
    Q_DECLARE_TR_FUNCTIONS(PasswordFailures)
};
}

const char* PasswordFailure::what() const noexcept
{
    return QMetaEnum::fromType<Kind>().valueToKey(kind);
}

std::optional<QString> PasswordFailure::message() const
{
    switch (kind) {
    case PasswordChangeDataFailure:
        return PasswordFailures::tr("Invalid data");
    case WrongCurrentPasswordFailure:
        return PasswordFailures::tr("Incorrect current password. Please try again.");
    case SetPermanentPasswordFailure:
        return PasswordFailures::tr("Failed to set a permanent password");
    case PasswordRecoverySmsLimitFailure:
        return PasswordFailures::tr("SMS code sending limit exceeded, try later");
    case PasswordRecoveryNotFoundFailure:
    case PasswordRecoveryFailure:
        return PasswordFailures::tr("Failed to reset password");
    }
    return {};
}
