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

// Whether somebody is signed in. That the connection stands, too, is told by a LiveConnection.
enum class QVAuthState : std::uint8_t {
    initial, // nothing has been tried since the start
    unknown, // a reconnection is under way
    authenticated,
    unauthenticated, // the server refused, or the user's data could not be opened
    signedOut,
};

// There was no server, the connection closed, or the server stayed silent before the sign-in was
// complete.
class SignInInterrupted : public AppFailure { };

// The server doesn't let this user in.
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

// The server no longer takes the former password, but this one.
struct PasswordChange {
    QString former;
    QString password;
};

// The program's one real-time connection. It outlives sessions and users.
class QVClient : public KeptAlive {
protected:
    ValuePublisher<QVConnectionState> m_connectionState{QVConnectionState::disconnected};
    ValuePublisher<QVAuthState> m_authState{QVAuthState::initial};
    ValuePublisher<std::optional<SignedInUser>> m_signedInUser{std::nullopt};
    ValuePublisher<std::optional<QString>> m_accessToken{std::nullopt};
    ValuePublisher<QVPingPongState> m_pingPongState{QVPingPongState::pongReceived};
    ValuePublisher<int> m_liveConnection{0}; // set before the states that go with it
    ValuePublisher<QDateTime> m_loginTime{{}};
    ValuePublisher<std::chrono::milliseconds> m_serverAhead{std::chrono::milliseconds(0)};
    StreamPublisher<ServerPacket> m_incomingPackets;
    StreamPublisher<ClientPacket> m_sentPackets;
    StreamPublisher<PasswordChange> m_provenPasswords;

public:
    const ValueStream<QVConnectionState> connectionState = m_connectionState;
    const ValueStream<QVAuthState> authState = m_authState;
    const ValueStream<std::optional<SignedInUser>> signedInUser = m_signedInUser;
    const ValueStream<std::optional<QString>> accessToken = m_accessToken;
    const ValueStream<QVPingPongState> pingPongState = m_pingPongState;

    const LiveConnection live{m_liveConnection};

    // When the server accepted the last login, by its own clock: texts with earlier times waited.
    const ValueStream<QDateTime> loginTime = m_loginTime;

    // By how much its clock was ahead of the computer's then.
    const ValueStream<std::chrono::milliseconds> serverAhead = m_serverAhead;

    // Comes from a connection that is `authenticated`, once the handlers of the user's session
    // listen. Only the answers to a login come earlier.
    const Stream<ServerPacket> incomingPackets = m_incomingPackets;
    const Stream<ClientPacket> sentPackets = m_sentPackets;

    // A reconnection has shown which of the expected passwords holds.
    const Stream<PasswordChange> provenPasswords = m_provenPasswords;

    // Ends when the server is silent for 30 seconds. On success the user's scope is open and
    // `authState` authenticated; otherwise the connection is closed again. Fails with LoginRefused,
    // SignInInterrupted, the DatabaseSynchronizationError of the user's database, a
    // KeyStorageFailure, FileStorageFailure, or SessionStartException for a fault of the program.
    virtual Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters parameters)
        = 0;

    // Comes back after a lost connection, with the credentials of the sign-in. Tries until the user
    // is signed in again, refused or signed out.
    virtual Task<ApiResult<SignedInUser>> reconnect(LoginParameters parameters) = 0;

    // The signed-in user has another password now.
    virtual void replacePassword(const QString& password) = 0;

    // The signed-in user may have this password now: a reconnection begins with it, and goes back
    // to the one that the server accepted last if it is refused.
    virtual void expectPassword(const QString& password) = 0;

    // Ends the session, then drops everything that belongs to its user.
    virtual Task<> signOut() = 0;

    // Says that nobody will be signed in, without touching a connection.
    void markSignedOut() const { m_authState.set(QVAuthState::signedOut); }

    // Closes the connection and leaves `authState` as it is.
    virtual void disconnectClient() = 0;

    // Nobody waits for an answer. False without a live connection, where the packet is lost.
    virtual bool sendClientPacket(const ClientPacket& packet) = 0;

    // For a listener that can't keep up: `incomingPackets` stands still until it has.
    virtual void holdPackets(bool isHeld) = 0;

    // Asks the server at once whether it is there, unless a ping is on its way already;
    // `pingPongState` tells of the answer. That of one ping comes before the next goes out.
    virtual void ping() = 0;
};
