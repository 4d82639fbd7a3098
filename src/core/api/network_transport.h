#pragma once

#include "core/api/http_transport.h"

#ifndef Q_MOC_RUN
#include <chrono>
#include <vector>
#endif

class QNetworkAccessManager;
class ReplyTimeout;

class NetworkTransport : public HttpTransport {
public:
    // Requests fail if no data is transferred during the timeout. Large requests have more time:
    // the system buffers them at once, and a slow connection needs long to send them.
    explicit NetworkTransport(std::chrono::milliseconds timeout = std::chrono::seconds(30));
    ~NetworkTransport() override;

    Task<std::optional<HttpReply>> send(HttpRequest request) override;

    // Makes later requests use new connections. The idle ones may be dead, for example after a
    // change of the network.
    void reconnectNow();

private:
    std::chrono::milliseconds m_timeout;
    std::vector<ReplyTimeout*> m_queued; // timeouts of requests that Qt hasn't sent yet
    std::unique_ptr<QNetworkAccessManager> m_network;
    std::vector<std::unique_ptr<QNetworkAccessManager>> m_former; // with pending requests
};
