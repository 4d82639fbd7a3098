#pragma once

#include "core/api/api_http_client.h"
#include "core/messaging/installation_identity.h"

// Checks the one-time code that confirms a new device, and requests new codes. Refusals are
// SignInErrors.
struct DeviceVerificationApiClient {
    ApiHttpClient http;

    Task<ApiResult<>> postVerifyDevice(this DeviceVerificationApiClient self, quint32 number,
        QString code, InstallationIdentity installation, QString userAgent);
    Task<ApiResult<>> postResendDeviceToken(this DeviceVerificationApiClient self, quint32 number,
        InstallationIdentity installation, QString userAgent);
};
