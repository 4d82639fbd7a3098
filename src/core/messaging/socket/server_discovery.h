#pragma once

#include "core/api/http_transport.h"
#include "core/async/clock.h"

// The address of a messaging server.
struct ServerAddress {
    QString host;
    quint16 port = 0;

    bool operator==(const ServerAddress&) const = default;
};

// Returns the first "host:port" of the text, or null if it isn't valid.
std::optional<ServerAddress> parseServerAddress(const QString& body);

// Asks the discovery service for the messaging server of a user.
struct ServerAddressResolver {
    std::shared_ptr<HttpTransport> transport;
    std::shared_ptr<Clock> clock;

    // Returns null if the service doesn't respond or gives no address. If the status isn't 200, the
    // request is repeated up to ten times, while `isWanted` returns true.
    Task<std::optional<ServerAddress>> discoverServer(
        this ServerAddressResolver self, QUrl request, std::function<bool()> isWanted);
};

// Returns the URL that asks for the user's server. Without `useTls` an attacker could name another
// server, which would get the password.
QUrl discoveryRequest(const QString& discoveryHost, const QString& qvNumber,
    const QString& clientVersion, bool useTls);
