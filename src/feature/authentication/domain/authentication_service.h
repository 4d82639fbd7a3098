#pragma once

#include "core/async/newest_request.h"
#include "core/database/session/session_database.h"
#include "core/messaging/installation_identity.h"
#include "core/messaging/qv_client.h"

struct DeviceVerificationApiClient;

// Signs the user in and out, and confirms new devices.
class AuthenticationService : public KeptAlive {
public:
    AuthenticationService(std::shared_ptr<QVClient> client,
        std::shared_ptr<LastMessageIdStore> lastMessageIds,
        std::shared_ptr<UserDatabases> databases,
        std::shared_ptr<InstallationIdentityStore> installation,
        std::shared_ptr<SecureKeyStore> secrets,
        std::shared_ptr<DeviceVerificationApiClient> deviceVerification)
        : m_client(std::move(client))
        , m_lastMessageIds(std::move(lastMessageIds))
        , m_databases(std::move(databases))
        , m_installation(std::move(installation))
        , m_secrets(std::move(secrets))
        , m_deviceVerification(std::move(deviceVerification))
    {
    }

    // Call this before the slow preparations of a sign-in. The returned function returns false once
    // another sign-in has begun or the user has signed out.
    [[nodiscard]] auto beginSignIn() { return m_signIns.begin(); }

    // Fails with a SignInError if the server refuses the login, and with ServerUnreached if the
    // server can't be reached or doesn't reply.
    Task<ApiResult<>> signIn(SignInCredentials credentials);

    Task<> signOutClient()
    {
        m_signIns.drop();
        return m_client->signOut();
    }

    // Sets the state to "signed out" without closing a connection.
    void markSignedOut() { m_client->markSignedOut(); }

    Task<ApiResult<>> verifyDevice(quint32 qvNumber, QString code);
    Task<ApiResult<>> resendDeviceCode(quint32 qvNumber);

private:
    Task<std::optional<quint32>> userNumber(SignInIdentity identity);
    Task<LoginParameters> loginParameters(std::optional<quint32> userNumber);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<LastMessageIdStore> m_lastMessageIds;
    std::shared_ptr<UserDatabases> m_databases;
    std::shared_ptr<InstallationIdentityStore> m_installation;
    std::shared_ptr<SecureKeyStore> m_secrets;
    std::shared_ptr<DeviceVerificationApiClient> m_deviceVerification;
    NewestRequest m_signIns;
};
