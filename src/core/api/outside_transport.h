#pragma once

#include "core/api/http_transport.h"

#include <QStringList>

class QHostAddress;

// Keeps what others name, and is fetched without a click, from reaching into this computer or the
// company's network. The company's own services may be there.
class OutsideTransport : public HttpTransport {
public:
    // The hosts may have a port, as in an address.
    OutsideTransport(std::shared_ptr<HttpTransport> network, const QStringList& ownHosts);

    // What may not be reached is answered by 403.
    Task<std::optional<HttpReply>> send(HttpRequest request) override;

private:
    Task<std::optional<HttpReply>> sendOnce(HttpRequest request);
    bool isOwn(const QUrl& url) const;

    std::shared_ptr<HttpTransport> m_network;
    QStringList m_ownHosts;
};
