#pragma once

#include "core/async/clock.h"
#include "core/messaging/sign_in_credentials.h"
#include "core/platform/send_crash_report_use_case.h"
#include "core/platform/stores/secure_key_store.h"

// Stores the remembered credentials in the system's key storage. The storage may be busy or
// starting, so each access is tried up to five times.
class CredentialsStore : public KeptAlive {
public:
    CredentialsStore(std::shared_ptr<SecureKeyStore> secrets, std::shared_ptr<Clock> clock,
        SendCrashReportUseCase sendCrashReport)
        : m_secrets(std::move(secrets))
        , m_clock(std::move(clock))
        , m_sendCrashReport(std::move(sendCrashReport))
    {
    }

    // Deletes damaged credentials and returns null for them.
    Task<std::expected<std::optional<SignInCredentials>, SecureKeyStoreError>> readCredentials();
    Task<> writeCredentials(SignInCredentials credentials);
    Task<> deleteCredentials();

    Task<bool> isKeyringOpen() { return m_secrets->isOpen(); }
    Task<bool> retryKeyring() { return m_secrets->retryAndCheckOpen(); }

private:
    std::shared_ptr<SecureKeyStore> m_secrets;
    std::shared_ptr<Clock> m_clock;
    SendCrashReportUseCase m_sendCrashReport;
};
