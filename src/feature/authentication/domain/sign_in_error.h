#pragma once

#include "core/api/service_failure.h"

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// Where the server sent the code that confirms a new device.
enum class VerificationChannel : std::uint8_t { email, sms };

// There was no server, or no answer: a later sign-in may succeed.
class ServerUnreached : public ServiceFailure {
public:
    ServerUnreached()
        : ServiceFailure(SessionStartException)
    {
    }
};

// The server refused a sign-in. Some refusals only ask for one more step first.
class SignInError : public ServiceFailure {
public:
    SignInError(Kind kind, quint32 number = 0, VerificationChannel codeChannel = {})
        : ServiceFailure(kind)
        , qvNumber(number)
        , channel(codeChannel)
    {
    }

    bool asksForNextStep() const
    {
        return kind == TemporaryPasswordError || kind == TermsAcceptanceRequiredError
            || kind == DeviceVerificationRequiredError || kind == MigrationRequiredError;
    }

    quint32 qvNumber; // with those that ask for a next step
    VerificationChannel channel; // with DeviceVerificationRequiredError
};

// What the form says after a sign-in that it didn't begin. It leads to a next step by itself.
inline ServiceFailure reasonToTell(const ApiFailure& failure)
{
    const auto* refusal = failure.as<SignInError>();
    return refusal && refusal->asksForNextStep() ? ServiceFailure() : ServiceFailure::of(failure);
}
