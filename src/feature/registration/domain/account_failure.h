#pragma once

#include "core/api/api_result.h"

#include <QObject>

// The service refused to make a new account or to confirm it.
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

    // With AttemptsLeftFailure: how often the service will look at another code, if it said so.
    std::optional<int> trialsLeft;
};

// The service doesn't take these fields as they are.
struct InvalidFieldsFailure : AppFailure {
    explicit InvalidFieldsFailure(QStringList names)
        : fields(std::move(names))
    {
    }

    QStringList fields; // by the service's names
};

// What a service means that makes accounts, where it refuses one. Other failures stay as they are.
ApiFailure accountFailure(const ApiFailure& failure);
