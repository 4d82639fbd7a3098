#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/messaging/sign_in_credentials.h"

enum class QVConnectionState : std::uint8_t { connecting, connected, disconnected };

enum class QVAuthState : std::uint8_t {
    initial, // nothing has been tried since the start
    unknown, // a reconnection is under way
    authenticated,
    unauthenticated, // the server refused, or the user's data could not be opened
    signedOut,
};

enum class QVPingPongState : std::uint8_t { pingSent, pongReceived, pongTimeout };

struct SignedInUser {
    quint32 number = 0;

    bool operator==(const SignedInUser&) const = default;
};

// No server was found or it could not be reached.
class SessionStartException : public AppFailure { };

// The connection closed, or the server stayed silent, before the sign-in was complete.
class SignInInterrupted : public AppFailure { };

// The program's one real-time connection. It outlives sessions and users.
class QVClient : public KeptAlive {
public:
    const ValueStream<QVConnectionState> connectionState{QVConnectionState::disconnected};
    const ValueStream<QVAuthState> authState{QVAuthState::initial};
    const ValueStream<std::optional<SignedInUser>> signedInUser{std::nullopt};
    const ValueStream<std::optional<QString>> accessToken{std::nullopt};
    const ValueStream<QVPingPongState> pingPongState{QVPingPongState::pongReceived};

    // Ends within 30 seconds. On success the user's scope is open and `authState` authenticated.
    virtual Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters parameters)
        = 0;

    // Ends the session and everything that belongs to its user.
    virtual Task<> signOut() = 0;

    // Says that nobody will be signed in, without touching a connection.
    void markSignedOut() const { authState.set(QVAuthState::signedOut); }

    // Closes the connection and leaves `authState` as it is.
    virtual void disconnectClient() = 0;
};
