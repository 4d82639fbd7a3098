#pragma once

#include "core/async/race.h"
#include "core/messaging/authenticated_scope.h"
#include "core/messaging/installation_identity.h"
#include "core/messaging/qv_client.h"
#include "core/messaging/socket/socket_session.h"

class MessagingClient : public QVClient {
public:
    MessagingClient(std::shared_ptr<SocketSessionFactory> sessions,
        std::shared_ptr<InstallationIdentityStore> identity,
        std::shared_ptr<AuthenticatedScope> scope, std::shared_ptr<Clock> clock);

    Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters parameters) override;
    Task<ApiResult<SignedInUser>> reconnect(LoginParameters parameters) override;
    void retryNow() override { m_pause.completeOnce(true); }
    void replacePassword(const QString& password) override;
    void expectPassword(const QString& password) override;
    Task<> signOut() override;
    void disconnectClient() override;
    bool sendClientPacket(const ClientPacket& packet) override;
    void holdPackets(bool isHeld) override;
    void ping() override;

private:
    // The result of one login, including the connection to the server. Completing it ends the
    // attempt.
    using Attempt = Promise<ApiResult<SignedInUser>>;

    Task<ApiResult<SignedInUser>> logIn(SignInCredentials credentials, LoginParameters parameters);
    Task<> createSession(
        Attempt attempt, SignInCredentials credentials, LoginParameters parameters);
    Task<ApiResult<LoginRequest>> loginRequest(
        SignInCredentials credentials, LoginParameters parameters);
    void giveUpAfter(std::chrono::seconds silence);
    void bindSessionStreams(const LoginRequest& request);
    void follow(QVSocketSessionState state, const LoginRequest& request);
    void endConnection();
    void receive(const ServerPacket& packet);
    bool hasOtherPassword(const LoginRefused& refusal) const;
    void refuse(const LoginRefused& refusal);
    Task<> completeAuthentication(SignedInUser user, QString token);

    std::shared_ptr<SocketSessionFactory> m_sessions;
    std::shared_ptr<InstallationIdentityStore> m_identity;
    std::shared_ptr<AuthenticatedScope> m_scope;
    std::shared_ptr<Clock> m_clock;

    Attempt m_attempt;
    std::shared_ptr<SocketSession> m_session;
    std::vector<Subscription> m_sessionSubscriptions;
    std::optional<quint32> m_acceptedUser; // set while the access token is missing
    std::optional<QString> m_token; // set while the login isn't accepted yet
    QDateTime m_tokenDeadline;
    Subscription m_timeout;

    std::optional<SignInCredentials> m_credentials; // null while no user is signed in
    QStringList m_expectedPasswords; // the last one is tried first
    int m_connections = 0; // number of the last live connection
    int m_reconnections = 0;
    bool m_isReconnecting = false;
    Promise<bool> m_pause; // after the current attempt of a reconnection
    QDateTime m_stableFrom; // a connection that is lost earlier counts as short
    int m_shortConnections = 0; // in a row
    bool m_isServerSuspect = false; // the next reconnection waits 10 seconds
};
