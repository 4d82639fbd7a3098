#include "services.h"

using namespace Qt::StringLiterals;

void addDiscovery(Backend& backend)
{
    backend.rest.route("GET", u"/appsvc/appmsg_ver11.asp"_s, [&](const Request&) {
        return Reply{.type = "text/plain",
            .body = "127.0.0.1:" + QByteArray::number(backend.messaging.port())};
    });
}
