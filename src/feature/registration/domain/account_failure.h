#pragma once

#include "core/api/api_result.h"

#include <QObject>

// The service refused to create an account or to confirm it.
class AccountFailure : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        AttemptsLeftFailure,
        RegistrationVerificationFailure,
        EmailInUseFailure,
        SmsCodeLimitFailure,
        PhoneRegistrationLimitFailure,
        UnspecifiedRegistrationFailure,
        IpAddressRejectedFailure,
        DataRejectedFailure,
        PlanPersonLimitFailure,
    };
    Q_ENUM(Kind)

    AccountFailure(Kind failureKind, std::optional<int> left = {})
        : kind(failureKind)
        , trialsLeft(left)
    {
    }

    const char* what() const noexcept override;
    std::optional<QString> message() const override;

    Kind kind;

    // With AttemptsLeftFailure: how many more codes the user can try. Null if unknown.
    std::optional<int> trialsLeft;
};

// The service rejected the values of these fields.
struct InvalidFieldsFailure : AppFailure {
    explicit InvalidFieldsFailure(QStringList names)
        : fields(std::move(names))
    {
    }

    QStringList fields; // names that the service uses
};

// Converts a refusal to create or confirm an account to an AccountFailure or an
// InvalidFieldsFailure. Returns other failures unchanged.
ApiFailure accountFailure(const ApiFailure& failure);
