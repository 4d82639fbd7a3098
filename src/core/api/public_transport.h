#pragma once

#include "core/api/http_transport.h"

#include <QStringList>

class QHostAddress;

// Protects this computer and the company's network from URLs of other people that are loaded
// without a click. Only the company's own services may have private addresses.
class PublicTransport : public HttpTransport {
public:
    // `ownHosts` are the company's services, as "host" or "host:port".
    PublicTransport(std::shared_ptr<HttpTransport> network, const QStringList& ownHosts);

    // Requests with `followsRedirects` are checked. The reply has the status 403 if the address is
    // refused.
    Task<std::optional<HttpReply>> send(HttpRequest request) override;

private:
    Task<std::optional<HttpReply>> sendOnce(HttpRequest request);
    bool isOwn(const QUrl& url) const;

    std::shared_ptr<HttpTransport> m_network;
    QStringList m_ownHosts;
};
