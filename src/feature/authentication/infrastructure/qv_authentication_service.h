#pragma once

#include "core/database/session/session_database.h"
#include "core/messaging/qv_client.h"
#include "feature/authentication/domain/authentication_service.h"
#include "feature/authentication/domain/user_status_sender.h"
#include "feature/authentication/infrastructure/device_verification_api_client.h"

// What a failed login means to the user: a SignInError, or a SessionStartException.
ApiFailure signInFailure(const ApiFailure& failure);

class QVAuthenticationService : public AuthenticationService {
public:
    QVAuthenticationService(std::shared_ptr<QVClient> client,
        std::shared_ptr<LastMessageIdStore> lastMessageIds,
        std::shared_ptr<UserDatabases> databases,
        std::shared_ptr<InstallationIdentityStore> installation,
        std::shared_ptr<SecureKeyStore> secrets, DeviceVerificationApiClient deviceVerification)
        : m_client(std::move(client))
        , m_lastMessageIds(std::move(lastMessageIds))
        , m_databases(std::move(databases))
        , m_installation(std::move(installation))
        , m_secrets(std::move(secrets))
        , m_deviceVerification(std::move(deviceVerification))
    {
    }

    Task<ApiResult<>> signIn(SignInCredentials credentials) override;
    Task<> signOutClient() override { return m_client->signOut(); }
    void markSignedOut() override { m_client->markSignedOut(); }
    Task<ApiResult<>> verifyDevice(quint32 qvNumber, QString code) override;
    Task<ApiResult<>> resendDeviceCode(quint32 qvNumber) override;

private:
    Task<std::optional<quint32>> userNumber(SignInIdentity identity);
    Task<LoginParameters> loginParameters(std::optional<quint32> userNumber);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<LastMessageIdStore> m_lastMessageIds;
    std::shared_ptr<UserDatabases> m_databases;
    std::shared_ptr<InstallationIdentityStore> m_installation;
    std::shared_ptr<SecureKeyStore> m_secrets;
    DeviceVerificationApiClient m_deviceVerification;
};

class QVUserStatusSender : public UserStatusSender {
public:
    explicit QVUserStatusSender(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
    }

    void sendStatus(PresenceStatus status, const std::optional<QString>& description) override;

private:
    std::shared_ptr<QVClient> m_client;
};
