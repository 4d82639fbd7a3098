/*
 * Plays the messaging client: tests set its states and feed it packets, and it records what the
 * program asks of it. The connection state and the sign-in state are set separately, and the two
 * set() overloads derive from them whether the client is live. Each time it goes live, the
 * connection gets a new number.
 */
#pragma once

#include "core/messaging/qv_client.h"

#include <vector>

// A client without a server. The test sets the result of sign-ins and the state of the connection.
class FakeQVClient : public QVClient {
public:
    void receive(const ServerPacket& packet) const { m_incomingPackets.publish(packet); }
    void set(QVConnectionState state)
    {
        // Connected alone isn't live; the user must be authenticated too. This is updated before
        // the state is published, so whoever reacts to the state finds it up to date.
        setLive(state == QVConnectionState::connected
            && authState.value() == QVAuthState::authenticated);
        m_connectionState.set(state);
    }
    // A user can only be signed in with a connection, so `authenticated` also connects.
    void set(QVAuthState state)
    {
        if (state == QVAuthState::authenticated)
            m_connectionState.set(QVConnectionState::connected);
        setLive(state == QVAuthState::authenticated);
        m_authState.set(state);
    }
    // The sign-in state stays as it was during the gap, but the live connection goes from, say, 1
    // to 0 and then to 2, so it can be told apart from the former one.
    void reconnectNow()
    {
        disconnectClient();
        set(QVAuthState::authenticated);
    }
    void set(QVPingPongState state) const { m_pingPongState.set(state); }
    void set(SignedInUser user) const { m_signedInUser.set(user); }
    void setLoginTime(const QDateTime& time) const { m_loginTime.set(time); }
    void setServerAhead(std::chrono::milliseconds time) const { m_serverAhead.set(time); }

    Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters loginParameters) override
    {
        signIns.push_back(credentials);
        parameters.push_back(loginParameters);
        // The user and the token are set before `authenticated`, so that they are there for
        // whoever reacts to it. A failed sign-in changes no state.
        if (signInResult) {
            m_signedInUser.set(*signInResult);
            m_accessToken.set(QStringLiteral("token"));
            set(QVAuthState::authenticated);
        }
        co_return signInResult;
    }

    Task<ApiResult<SignedInUser>> reconnect(LoginParameters /*parameters*/) override
    {
        // Only counted: the states stay as they are until the test sets them.
        ++reconnections;
        co_return signInResult;
    }

    void retryNow() override { }

    void replacePassword(const QString& password) override { replacedBy = password; }
    void expectPassword(const QString& password) override { expected = password; }
    void confirmPassword(const PasswordChange& change) const
    {
        m_confirmedPasswords.publish(change);
    }

    Task<> signOut() override
    {
        set(QVAuthState::signedOut);
        // Follows `signedOut`, and the connection closes last.
        m_signedInUser.set(std::nullopt);
        disconnectClient();
        co_return;
    }

    void disconnectClient() override { set(QVConnectionState::disconnected); }

    void holdPackets(bool isHeld) override { this->isHeld = isHeld; }

    void ping() override { m_pingPongState.set(QVPingPongState::pingSent); }

    bool sendClientPacket(const ClientPacket& packet) override
    {
        // Published for tests that react to a packet at once, and kept in `sent` for those that
        // check afterwards.
        m_sentPackets.publish(packet);
        sent.push_back(packet);
        return true;
    }

    // Sign-ins succeed as this user unless the test puts a failure here.
    ApiResult<SignedInUser> signInResult = SignedInUser{12345};
    std::vector<SignInCredentials> signIns;
    std::vector<LoginParameters> parameters;
    std::vector<ClientPacket> sent;
    QString replacedBy;
    QString expected;
    int reconnections = 0;
    bool isHeld = false;

private:
    void setLive(bool isLive)
    {
        // Repeating the same state does nothing, so a number is used up only when the client goes
        // from not live to live. 0 stands for no live connection.
        if (isLive != live.isConnected())
            m_liveConnection.set(isLive ? ++m_connections : 0);
    }

    int m_connections = 0;
};
