#pragma once

#include "core/api/api_result.h"

#include <QObject>

// The service refused to change a password or to send a new one.
class PasswordFailure : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        PasswordChangeDataFailure,
        WrongCurrentPasswordFailure,
        SetPermanentPasswordFailure,
        PasswordRecoveryNotFoundFailure,
        PasswordRecoverySmsLimitFailure,
        PasswordRecoveryFailure,
    };
    Q_ENUM(Kind)

    PasswordFailure(Kind failureKind)
        : kind(failureKind)
    {
    }

    const char* what() const noexcept override;
    std::optional<QString> message() const override;

    Kind kind;
};
