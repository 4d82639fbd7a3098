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
    // Gives up when nothing moves for as long as the time-out. Long requests have more time, for
    // the system takes them at once and a slow line needs long.
    explicit NetworkTransport(std::chrono::milliseconds timeout = std::chrono::seconds(30));
    ~NetworkTransport() override;

    Task<std::optional<HttpReply>> send(HttpRequest request) override;

    // For later requests: the connections that are kept for them may be dead, as after a change of
    // the network.
    void connectAnew();

private:
    std::chrono::milliseconds m_timeout;
    std::vector<ReplyTimeout*> m_queued; // of requests that Qt hasn't sent yet
    std::unique_ptr<QNetworkAccessManager> m_network;
    std::vector<std::unique_ptr<QNetworkAccessManager>> m_former; // with requests under way
};
