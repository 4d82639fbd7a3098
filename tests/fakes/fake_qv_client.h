#pragma once

#include "core/messaging/qv_client.h"

#include <vector>

// A client without a server: a test says how a sign-in ends and sets the streams itself.
class FakeQVClient : public QVClient {
public:
    Task<ApiResult<SignedInUser>> signIn(
        SignInCredentials credentials, LoginParameters loginParameters) override
    {
        signIns.push_back(credentials);
        parameters.push_back(loginParameters);
        if (signInResult) {
            connectionState.set(QVConnectionState::connected);
            signedInUser.set(*signInResult);
            accessToken.set(QStringLiteral("token"));
            authState.set(QVAuthState::authenticated);
        }
        co_return signInResult;
    }

    Task<ApiResult<SignedInUser>> reconnect(LoginParameters /*parameters*/) override
    {
        ++reconnections;
        co_return signInResult;
    }

    Task<> signOut() override
    {
        authState.set(QVAuthState::signedOut);
        signedInUser.set(std::nullopt);
        disconnectClient();
        co_return;
    }

    void disconnectClient() override { connectionState.set(QVConnectionState::disconnected); }

    bool sendClientPacket(const ClientPacket& packet) override
    {
        sentPackets.publish(packet);
        sent.push_back(packet);
        return true;
    }

    ApiResult<SignedInUser> signInResult = SignedInUser{12345};
    std::vector<SignInCredentials> signIns;
    std::vector<LoginParameters> parameters;
    std::vector<ClientPacket> sent;
    int reconnections = 0;
};
