#pragma once

#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"

struct RegistrationConfirmState {
    Q_GADGET
    QML_VALUE_TYPE(registrationConfirmState)
    Q_PROPERTY(TextInput code MEMBER code)
    Q_PROPERTY(ShownFailure apiError MEMBER apiError)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(bool isProcessingCodeUpdate MEMBER isProcessingCodeUpdate)
    Q_PROPERTY(bool resendActive MEMBER resendActive)
    Q_PROPERTY(bool isBusy READ isBusy)

public:
    bool isBusy() const { return isLoading || isProcessingCodeUpdate; }

    TextInput code;
    ShownFailure apiError;
    bool isLoading = false;
    bool isProcessingCodeUpdate = false; // a new code is being requested
    bool resendActive = true;

    bool operator==(const RegistrationConfirmState&) const = default;
};
