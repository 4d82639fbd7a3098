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
    bool followsRedirects = false; // for URLs from other people; sends no access token
    QString address = {}; // host to connect to; empty: the URL's host
    std::stop_token stop = {}; // cancels the request
};

struct HttpReply {
    static constexpr int tooLarge = 413; // also used if the reply exceeds the transport's limit

    int status = 0;
    HttpHeaders headers;
    QByteArray body;

    // Header names are case-insensitive.
    std::optional<QByteArray> header(const QByteArray& name) const
    {
        for (const auto& [key, value] : headers) {
            if (key.compare(name, Qt::CaseInsensitive) == 0)
                return value;
        }
        return std::nullopt;
    }
};

// Sends requests and returns the replies without decoding them.
class HttpTransport : public KeptAlive {
public:
    // Returns null if there is no reply: no network, an unknown host, a refused certificate, a
    // timeout or a stop.
    virtual Task<std::optional<HttpReply>> send(HttpRequest request) = 0;
};
