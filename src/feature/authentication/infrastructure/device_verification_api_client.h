#pragma once

#include "core/api/api_http_client.h"
#include "core/messaging/installation_identity.h"

// Checks the one-time code that confirms a new device, and sends another one. A refusal is a
// SignInError with the reason.
struct DeviceVerificationApiClient {
    ApiHttpClient http;

    Task<ApiResult<>> postVerifyDevice(this DeviceVerificationApiClient self, quint32 number,
        QString code, InstallationIdentity installation, QString userAgent);
    Task<ApiResult<>> postResendDeviceToken(this DeviceVerificationApiClient self, quint32 number,
        InstallationIdentity installation, QString userAgent);
};
