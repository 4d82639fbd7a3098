#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QList>
#include <QUrl>

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

using HttpHeaders = QList<std::pair<QByteArray, QByteArray>>;

inline bool isWebAddress(const QUrl& url)
{
    return url.scheme() == u"https" || url.scheme() == u"http";
}

struct HttpRequest {
    QByteArray method;
    QUrl url;
    HttpHeaders headers;
    QByteArray body;
    bool followsRedirects = false; // for what others name: it carries no secret
    QString address = {}; // where the host is; empty: wherever its name leads
    std::stop_token stop = {}; // when nobody waits for the reply any more
};

struct HttpReply {
    static constexpr int tooLarge = 413; // nobody could hold it

    int status = 0;
    HttpHeaders headers;
    QByteArray body;

    // Header names don't tell upper from lower case.
    std::optional<QByteArray> header(const QByteArray& name) const
    {
        for (const auto& [key, value] : headers) {
            if (key.compare(name, Qt::CaseInsensitive) == 0)
                return value;
        }
        return std::nullopt;
    }
};

// The road to the services: what goes out and what comes back, unread.
class HttpTransport : public KeptAlive {
public:
    // Nothing when no reply came: no network, no such host, a refused certificate, a time-out or a
    // stop.
    virtual Task<std::optional<HttpReply>> send(HttpRequest request) = 0;
};
