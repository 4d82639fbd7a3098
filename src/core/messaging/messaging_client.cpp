#include "core/messaging/messaging_client.h"

#include "core/database/session/session_database.h"
#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"
#include "core/messaging/session_failures.h"

using namespace std::chrono_literals;

// Converts an exception of AuthenticatedScope::open() to the failure that the user sees.
static ApiFailure scopeFailure(const std::exception_ptr& error)
{
    const auto logged = [&](const ApiFailure& failure) {
        logError(QStringLiteral("QVClient: Error initializing authenticated scope"), error);
        return failure;
    };
    try {
        std::rethrow_exception(error);
    } catch (const DatabaseSynchronizationError& lag) {
        return lag;
    } catch (const DatabaseError& unopened) {
        if (unopened.kind == DatabaseError::Kind::noKeyStorage)
            return logged(KeyStorageFailure());
        return logged(FileStorageFailure());
    } catch (...) {
        return logged(SessionStartException());
    }
}

MessagingClient::MessagingClient(std::shared_ptr<SocketSessionFactory> sessions,
    std::shared_ptr<InstallationIdentityStore> identity, std::shared_ptr<AuthenticatedScope> scope,
    std::shared_ptr<Clock> clock)
    : m_sessions(std::move(sessions))
    , m_identity(std::move(identity))
    , m_scope(std::move(scope))
    , m_clock(std::move(clock))
{
}

Task<ApiResult<SignedInUser>> MessagingClient::signIn(
    SignInCredentials credentials, LoginParameters parameters)
{
    m_isReconnecting = false;
    m_signedInUser.set(std::nullopt);
    disconnectClient();
    m_scope->drop(); // ends the previous user's session
    m_credentials = credentials;
    m_expectedPasswords.clear();
    const ApiResult<SignedInUser> result = co_await logIn(credentials, parameters);
    if (!result) {
        m_credentials.reset();
        m_signedInUser.set(std::nullopt);
        m_scope->drop();
    }
    co_return result;
}

Task<ApiResult<SignedInUser>> MessagingClient::reconnect(LoginParameters parameters)
{
    logInfo(QStringLiteral("Reconnecting"));
    if (m_isReconnecting || !m_credentials)
        co_return SignInInterrupted();
    m_isReconnecting = true;
    const int reconnection = ++m_reconnections;
    disconnectClient();
    m_pingPongState.set(QVPingPongState::pongReceived);
    m_authState.set(QVAuthState::unknown);

    const auto isWanted = [=, this] { return m_isReconnecting && reconnection == m_reconnections; };
    if (std::exchange(m_isServerSuspect, false))
        co_await waitFor(m_clock, 10s);
    while (isWanted()) {
        const Promise<bool> pause;
        m_pause = pause;
        SignInCredentials tried = *m_credentials;
        if (!m_expectedPasswords.isEmpty())
            tried.password = m_expectedPasswords.constLast();
        const ApiResult<SignedInUser> result = co_await logIn(tried, parameters);
        if (!isWanted())
            break;
        const auto* refusal = result ? nullptr : result.error().as<LoginRefused>();
        if (refusal && hasOtherPassword(*refusal)) {
            m_expectedPasswords.removeAll(tried.password);
            continue;
        }
        if (result && m_expectedPasswords.contains(tried.password)) {
            m_confirmedPasswords.publish({m_credentials->password, tried.password});
            replacePassword(tried.password);
        }
        if (result || refusal) {
            m_isReconnecting = false;
            co_return result;
        }
        const Subscription end = m_clock->after(10s, [pause] { pause.completeOnce(true); });
        co_await pause;
    }
    co_return SignInInterrupted();
}

void MessagingClient::replacePassword(const QString& password)
{
    m_expectedPasswords.clear();
    if (m_credentials)
        m_credentials->password = password;
}

void MessagingClient::expectPassword(const QString& password)
{
    m_expectedPasswords.removeAll(password);
    m_expectedPasswords.append(password);
}

// Whether a reconnection can try another password after this refusal.
bool MessagingClient::hasOtherPassword(const LoginRefused& refusal) const
{
    return m_isReconnecting && !m_expectedPasswords.isEmpty()
        && refusal.reason == QVLoginFailureReason::loginFailedReasonPassword;
}

Task<> MessagingClient::signOut()
{
    m_isReconnecting = false;
    m_credentials.reset();
    m_signedInUser.set(std::nullopt); // prevents a reconnection
    m_liveConnection.set(0);
    m_authState.set(QVAuthState::signedOut);
    m_accessToken.set(std::nullopt);
    disconnectClient();
    co_await waitFor(m_clock, 0ms); // lets the views of the signed-in user close first
    m_scope->drop();
}

void MessagingClient::disconnectClient()
{
    m_sessionSubscriptions.clear();
    m_acceptedUser.reset();
    m_token.reset();
    m_timeout = {};
    if (const auto session = std::exchange(m_session, nullptr))
        session->closeSession();
    const Attempt attempt = m_attempt; // listeners of endConnection() may start a new one
    endConnection();
    attempt.completeOnce(SignInInterrupted());
}

void MessagingClient::endConnection()
{
    m_liveConnection.set(0);
    m_connectionState.set(QVConnectionState::disconnected);
}

void MessagingClient::holdPackets(bool isHeld)
{
    if (m_session && live.isConnected())
        m_session->holdPackets(isHeld);
}

void MessagingClient::ping()
{
    if (m_session)
        m_session->ping();
}

bool MessagingClient::sendClientPacket(const ClientPacket& packet)
{
    m_sentPackets.publish(packet);
    const bool isSent = m_session && live.isConnected();
    if (isSent)
        m_session->sendOnSocketSession(packet);
    else
        logWarning(QStringLiteral("A packet is lost because there is no connection"));
    return isSent;
}

Task<ApiResult<SignedInUser>> MessagingClient::logIn(
    SignInCredentials credentials, LoginParameters parameters)
{
    disconnectClient();
    const Attempt attempt;
    m_attempt = attempt;
    giveUpAfter(30s);
    std::ignore = createSession(attempt, credentials, parameters);
    const ApiResult<SignedInUser> result = co_await attempt;
    if (!result && m_attempt == attempt)
        disconnectClient();
    co_return result;
}

Task<> MessagingClient::createSession(
    Attempt attempt, SignInCredentials credentials, LoginParameters parameters)
{
    // Runs while the installation identity is read from the keyring.
    Task<std::optional<ServerAddress>> search = m_sessions->resolveServerAddress(
        credentials.identity.text, [attempt] { return !attempt.isCompleted(); });
    const ApiResult<LoginRequest> request
        = co_await loginRequest(std::move(credentials), std::move(parameters));
    if (!request) {
        attempt.completeOnce(request.error());
        co_return;
    }
    const std::optional<ServerAddress> address = co_await search;
    if (attempt.isCompleted())
        co_return;
    if (!address) {
        logError(QStringLiteral("QVClient: Couldn't create a session"));
        attempt.completeOnce(SignInInterrupted());
        co_return;
    }
    m_session = m_sessions->openSession(*address);
    bindSessionStreams(*request);
}

Task<ApiResult<LoginRequest>> MessagingClient::loginRequest(
    SignInCredentials credentials, LoginParameters parameters)
{
    LoginRequest request{
        .userId = {credentials.identity.type, credentials.identity.text},
        .password = credentials.password,
        .userAgent = m_identity->buildUserAgent(),
    };
    if (parameters.lastMessageId) {
        const std::expected<quint64, QString> id = parseHexId(*parameters.lastMessageId);
        if (!id) {
            logError(QStringLiteral("The id of the newest message is invalid: ") + id.error());
            co_return SessionStartException();
        }
        request.lastMessageId = *id;
    }
    if (!encodePacket(request)) // no account has such an e-mail address or number
        co_return LoginRefused(QVLoginFailureReason::loginFailedReasonPassword);
    const auto identity = co_await m_identity->loadInstallationIdentity();
    if (!identity) {
        logError(
            QStringLiteral("Can't load the installation identity: ") + identity.error().message);
        co_return KeyStorageFailure();
    }
    request.installationId = identity->installationId;
    request.uid = identity->uid;
    co_return request;
}

void MessagingClient::giveUpAfter(std::chrono::seconds silence)
{
    m_timeout = m_clock->after(
        silence, [attempt = m_attempt] { attempt.completeOnce(SignInInterrupted()); });
}

void MessagingClient::bindSessionStreams(const LoginRequest& request)
{
    const auto session = m_session;
    // The server sends missed texts before the access token. While data arrives, the timeout starts
    // again, for up to five minutes.
    m_sessionSubscriptions.push_back(session->arrivals.subscribe([this](std::monostate) {
        if (m_acceptedUser && m_clock->now() < m_tokenDeadline)
            giveUpAfter(5s);
    }));
    m_sessionSubscriptions.push_back(session->incomingPackets.subscribe(
        [this](const ServerPacket& packet) { receive(packet); }));
    m_sessionSubscriptions.push_back(session->pingPongStates.subscribe(
        [this](QVPingPongState state) { m_pingPongState.set(state); }));
    m_sessionSubscriptions.push_back(session->socketStates.subscribe(
        [this, request](QVSocketSessionState state) { follow(state, request); }));
}

void MessagingClient::follow(QVSocketSessionState state, const LoginRequest& request)
{
    switch (state) {
    case QVSocketSessionState::connecting:
        m_connectionState.set(QVConnectionState::connecting);
        break;
    case QVSocketSessionState::ready:
        m_connectionState.set(QVConnectionState::connected);
        m_session->sendOnSocketSession(request);
        break;
    case QVSocketSessionState::closed: {
        const Attempt attempt = m_attempt;
        if (live.isConnected())
            m_shortConnections = m_clock->now() < m_stableFrom ? m_shortConnections + 1 : 0;
        m_isServerSuspect = m_session->hasSentTooMuch() || m_shortConnections > 2;
        endConnection();
        attempt.completeOnce(SignInInterrupted());
        break;
    }
    }
}

void MessagingClient::receive(const ServerPacket& packet)
{
    m_incomingPackets.publish(packet);

    if (const auto* accepted = std::get_if<QVLoginOkMessage>(&packet)) {
        m_acceptedUser = accepted->qvNumber;
        const QDateTime now = m_clock->now();
        m_loginTime.set(accepted->time.value_or(now));
        m_serverAhead.set(m_loginTime.value() - now);
        m_tokenDeadline = now.addSecs(300);
        giveUpAfter(5s);
    } else if (const auto* token = std::get_if<QVAccessTokenMessage>(&packet)) {
        m_token = token->accessToken;
    } else if (const auto* details = std::get_if<QVLoginFailedGenericMessage>(&packet)) {
        refuse(LoginRefused(details->reason, details->qvNumber, details->additionalData));
    } else if (const auto* refusal = std::get_if<QVLoginFailureMessage>(&packet)) {
        refuse(LoginRefused(refusal->reason));
    }

    if (m_acceptedUser && m_token) {
        giveUpAfter(30s);
        const SignedInUser user{*std::exchange(m_acceptedUser, std::nullopt)};
        std::ignore = completeAuthentication(user, *std::exchange(m_token, std::nullopt));
    }
}

void MessagingClient::refuse(const LoginRefused& refusal)
{
    logWarning(
        QStringLiteral("The server refused the login: ") + QLatin1StringView(refusal.what()));
    if (m_attempt.isCompleted()) {
        // No caller waits for this refusal. The reconnection that follows logs in again and gets
        // its own reply.
        disconnectClient();
        return;
    }
    if (!hasOtherPassword(refusal)) {
        m_signedInUser.set(std::nullopt);
        m_authState.set(QVAuthState::unauthenticated);
    }
    m_attempt.completeOnce(refusal);
}

Task<> MessagingClient::completeAuthentication(SignedInUser user, QString token)
{
    const auto session = m_session;
    if (signedInUser.value().value_or(user) != user) {
        if (m_isReconnecting)
            refuse(LoginRefused(QVLoginFailureReason::loginFailedUnknown, user.number));
        else
            logWarning(QStringLiteral("Ignored the login of another user"));
        co_return;
    }
    m_signedInUser.set(user);
    std::optional<ApiFailure> failure;
    try {
        co_await m_scope->open(user.number);
    } catch (...) {
        failure = scopeFailure(std::current_exception());
    }
    if (!session || m_session != session)
        co_return; // the attempt ended while the scope was being opened
    if (failure) {
        m_signedInUser.set(std::nullopt);
        m_authState.set(QVAuthState::unauthenticated);
        m_attempt.completeOnce(*failure);
        co_return;
    }
    m_accessToken.set(token);
    m_liveConnection.set(++m_connections);
    m_authState.set(QVAuthState::authenticated);
    m_stableFrom = m_clock->now().addSecs(10);
    m_scope->startSession();
    m_attempt.completeOnce(user);
    session->holdPackets(false);
}
