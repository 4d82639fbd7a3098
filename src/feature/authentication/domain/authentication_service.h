#pragma once

#include "core/async/newest_answer.h"
#include "core/database/session/session_database.h"
#include "core/messaging/installation_identity.h"
#include "core/messaging/qv_client.h"

struct DeviceVerificationApiClient;

// Signing in and out, and the confirmation of a new device.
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

    // For what comes before a sign-in and takes its time: holds until another one begins, or nobody
    // is to be signed in any more.
    [[nodiscard]] auto beginSignIn() { return m_signIns.begin(); }

    // A refusal is a SignInError; a missing answer is ServerUnreached.
    Task<ApiResult<>> signIn(SignInCredentials credentials);

    Task<> signOutClient()
    {
        m_signIns.drop();
        return m_client->signOut();
    }

    // Says that nobody will be signed in, without touching a connection.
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
    NewestAnswer m_signIns;
};
