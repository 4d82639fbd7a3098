#include "feature/registration/domain/account_failure.h"

#include <QCoreApplication>
#include <QMetaEnum>

namespace {
struct AccountFailures {
    Q_DECLARE_TR_FUNCTIONS(AccountFailures)
};
}

const char* AccountFailure::what() const noexcept
{
    return QMetaEnum::fromType<Kind>().valueToKey(kind);
}

std::optional<QString> AccountFailure::message() const
{
    switch (kind) {
    case AttemptsLeftFailure:
        return trialsLeft == 0 ? AccountFailures::tr("Invalid code. Generate the code again")
                               : AccountFailures::tr("Invalid code");
    case RegistrationVerificationFailure:
        return AccountFailures::tr(
            "Data verification failed, registration will not be completed. If the "
            "problem persists, contact the QV technical team via email %1")
            .arg(QStringLiteral(ORVO_SUPPORT_EMAIL));
    case EmailInUseFailure:
        return AccountFailures::tr("The given email address is already in use");
    case SmsCodeLimitFailure:
        return AccountFailures::tr("SMS code sending limit exceeded, try later");
    case PhoneRegistrationLimitFailure:
        return AccountFailures::tr("Registration limit for the given phone number exceeded");
    case IpAddressRejectedFailure:
        return AccountFailures::tr(
            "Registration cannot be completed due to your IP address, contact the QV "
            "technical team");
    case DataRejectedFailure:
        return AccountFailures::tr(
            "The provided data cannot be used for registration, contact the QV technical "
            "team");
    case PlanPersonLimitFailure:
        return AccountFailures::tr(
            "Organization Plan Person Limit Exceeded. Your organization has reached the "
            "maximum number of people allowed in the current plan. To invite new people, "
            "an upgrade is required.");
    case UnspecifiedRegistrationFailure:
        break;
    }
    return {};
}

static AccountFailure refusal(const ApiErrorDetails& details)
{
    switch (details.appStatus.value_or(0)) {
    case 2:
        return {AccountFailure::AttemptsLeftFailure, details.trialsLeft};
    case 4:
        return AccountFailure::EmailInUseFailure;
    case 7:
        return AccountFailure::PhoneRegistrationLimitFailure;
    case 8:
        return AccountFailure::UnspecifiedRegistrationFailure;
    case 9:
        return AccountFailure::IpAddressRejectedFailure;
    case 10:
        return AccountFailure::DataRejectedFailure;
    case 11:
        return AccountFailure::SmsCodeLimitFailure;
    case 13:
        return AccountFailure::PlanPersonLimitFailure;
    default:
        return AccountFailure::RegistrationVerificationFailure;
    }
}

ApiFailure accountFailure(const ApiFailure& failure)
{
    const auto* details = failure.as<HttpErrorBodyFailure>();
    if (details && details->status == 2)
        return refusal(*details);
    if (details && details->status == 6 && details->appStatus == 1 && details->invalidFields)
        return InvalidFieldsFailure(*details->invalidFields);
    return failure;
}
