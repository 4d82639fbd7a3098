#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/domain/signed_in_user.h"
#include "core/messaging/live_connection.h"
#include "core/messaging/protocol/client_packets.h"
#include "core/messaging/sign_in_credentials.h"
#include "core/messaging/socket/ping_pong_monitor.h"

#include <QMetaEnum>

enum class QVConnectionState : std::uint8_t { connecting, connected, disconnected };

// Whether a user is signed in. Use LiveConnection to find out whether Orvo is connected.
enum class QVAuthState : std::uint8_t {
    initial, // no sign-in has been tried since the start
    unknown, // a reconnection is in progress
    authenticated,
    unauthenticated, // the server refused the login, or the user's data could not be opened
    signedOut,
};

// The sign-in failed because no server was found, the connection was lost or the server stopped
// replying.
class SignInInterrupted : public AppFailure { };

// The server refused the login.
class LoginRefused : public AppFailure {
public:
    explicit LoginRefused(QVLoginFailureReason refusal, std::optional<quint32> user = std::nullopt,
        QString additional = {})
        : reason(refusal)
        , qvNumber(user)
        , additionalData(std::move(additional))
    {
    }

    const char* what() const noexcept override
    {
        return QMetaEnum::fromType<QVLoginFailureReason>().valueToKey(static_cast<int>(reason));
    }

    QVLoginFailureReason reason;
    std::optional<quint32> qvNumber;
    QString additionalData;
};

// The server now accepts `password` instead of `former`.
struct PasswordChange {
    QString former;
    QString password;
};

// The program's only connection to the messaging server. The object stays the same for all
// connections and users.
class QVClient : public KeptAlive {
protected:
    ValuePublisher<QVConnectionState> m_connectionState{QVConnectionState::disconnected};
    ValuePublisher<QVAuthState> m_authState{QVAuthState::initial};
    ValuePublisher<std::optional<SignedInUser>> m_signedInUser{std::nullopt};
    ValuePublisher<std::optional<QString>> m_accessToken{std::nullopt};
    ValuePublisher<QVPingPongState> m_pingPongState{QVPingPongState::pongReceived};
    ValuePublisher<int> m_liveConnection{0}; // set before the connection and authentication states
    ValuePublisher<QDateTime> m_loginTime{{}};
    ValuePublisher<std::chrono::milliseconds> m_serverAhead{std::chrono::milliseconds(0)};
    StreamPublisher<ServerPacket> m_incomingPackets;
    StreamPublisher<ClientPacket> m_sentPackets;
    StreamPublisher<PasswordChange> m_confirmedPasswords;

public:
    const ValueStream<QVConnectionState> connectionState = m_connectionState;
    const ValueStream<QVAuthState> authState = m_authState;
    const ValueStream<std::optional<SignedInUser>> signedInUser = m_signedInUser;
    const ValueStream<std::optional<QString>> accessToken = m_accessToken;
    const ValueStream<QVPingPongState> pingPongState = m_pingPongState;

    const LiveConnection live{m_liveConnection};

    // The server's time of the last login. Texts with an earlier time were waiting on the server.
    const ValueStream<QDateTime> loginTime = m_loginTime;

    // The server's time minus the computer's at the last login.
    const ValueStream<std::chrono::milliseconds> serverAhead = m_serverAhead;

    // Packets are held back until the session handlers of the signed-in user have subscribed. Only
    // replies to logins and pings are published earlier.
    const Stream<ServerPacket> incomingPackets = m_incomingPackets;
    const Stream<ClientPacket> sentPackets = m_sentPackets;

    // Published when a reconnection with an expected password has succeeded.
    const Stream<PasswordChange> confirmedPasswords = m_confirmedPasswords;

    // Gives up when the server doesn't reply within 30 seconds. On success the user's scope is open
    // and `authState` is authenticated; otherwise the connection is closed. Fails with
    // LoginRefused, SignInInterrupted, DatabaseSynchronizationError, KeyStorageFailure,
    // FileStorageFailure or, after a fault of the program, SessionStartException.
    virtual Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters parameters)
        = 0;

    // Connects again with the credentials of the sign-in. Tries until the login succeeds, the
    // server refuses it or the user signs out.
    virtual Task<ApiResult<SignedInUser>> reconnect(LoginParameters parameters) = 0;

    // Skips the pause after the current attempt of a reconnection.
    virtual void retryNow() = 0;

    // Must be called when the signed-in user's password has changed.
    virtual void replacePassword(const QString& password) = 0;

    // Must be called when the password may have changed. A reconnection tries `password` first and,
    // if the server refuses it, the last accepted one.
    virtual void expectPassword(const QString& password) = 0;

    // Closes the connection, then drops the user's scope.
    virtual Task<> signOut() = 0;

    // Sets `authState` to signedOut without closing a connection.
    void markSignedOut() const { m_authState.set(QVAuthState::signedOut); }

    // Closes the connection. `authState` doesn't change.
    virtual void disconnectClient() = 0;

    // Returns false if there is no live connection; the packet is then lost. Doesn't wait for a
    // reply.
    virtual bool sendClientPacket(const ClientPacket& packet) = 0;

    // Pauses `incomingPackets`, for a listener that is too slow.
    virtual void holdPackets(bool isHeld) = 0;

    // Sends a ping, unless one is pending. `pingPongState` reports the pong or the timeout.
    virtual void ping() = 0;
};
