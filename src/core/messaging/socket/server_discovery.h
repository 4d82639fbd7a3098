#pragma once

#include "core/api/http_transport.h"
#include "core/async/clock.h"

// Where a real-time server listens.
struct ServerAddress {
    QString host;
    quint16 port = 0;

    bool operator==(const ServerAddress&) const = default;
};

// The first "host:port" of the text, if it is one.
std::optional<ServerAddress> parseServerAddress(const QString& body);

// Asks the service which server takes this user now.
struct ServerAddressResolver {
    std::shared_ptr<HttpTransport> transport;
    std::shared_ptr<Clock> clock;

    // Nothing when the service gives no address. One that is busy is asked again, up to ten times,
    // while the answer is wanted.
    Task<std::optional<ServerAddress>> discoverServer(
        this ServerAddressResolver self, QUrl request, std::function<bool()> isWanted);
};

// The question for this user. Only `useTls` lets nobody else name the server that gets the
// password.
QUrl discoveryRequest(const QString& discoveryHost, const QString& qvNumber,
    const QString& clientVersion, bool useTls);
