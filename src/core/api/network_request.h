#pragma once

#include "core/api/http_transport.h"

#include <QIODevice>
#include <QNetworkReply>
#include <QNetworkRequest>

#include <algorithm>

// The body of a request that must not be sent again when the connection breaks before the answer:
// the service may have done already what it was asked for.
class SentOnce : public QIODevice {
public:
    // What the body has now; it may grow meanwhile.
    explicit SentOnce(QIODevice& body)
        : m_body(body)
        , m_missing(body.size())
    {
        open(ReadOnly | Unbuffered);
    }
    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    bool atEnd() const override { return m_missing == 0; }
    qint64 bytesAvailable() const override { return m_missing; }

protected:
    qint64 readData(char* data, qint64 size) override
    {
        const qint64 read = m_body.read(data, std::min(size, m_missing));
        m_missing -= std::max(read, 0LL);
        return read;
    }
    qint64 writeData(const char* /*data*/, qint64 /*size*/) override { return -1; }

private:
    QIODevice& m_body;
    qint64 m_missing;
};

inline QNetworkRequest networkRequest(const HttpRequest& request)
{
    QNetworkRequest result(request.url);
    if (!request.address.isEmpty()) {
        // The service and its certificate go by the name all the same.
        QUrl url = request.url;
        result.setRawHeader("Host", url.authority(QUrl::FullyEncoded).toLatin1());
        result.setPeerVerifyName(url.host());
        url.setHost(request.address);
        result.setUrl(url);
    }
    // Qt 6.4 would send all of a host's requests over one connection, also when that is dead.
    result.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
    for (const auto& [name, value] : request.headers)
        result.setRawHeader(name, value);
    // A redirect would carry the access token to whatever host it names.
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
        request.followsRedirects && request.address.isEmpty()
            ? QNetworkRequest::NoLessSafeRedirectPolicy
            : QNetworkRequest::ManualRedirectPolicy);
    // Nothing of one user's requests may come back in the next one's.
    result.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    result.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    return result;
}

// Zero when there is none.
inline int statusOf(const QNetworkReply& reply)
{
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

// Whether all of the service's answer came: one cut short has a status, too.
inline bool isWhole(const QNetworkReply& reply)
{
    using enum QNetworkReply::NetworkError;
    const bool isRefusal = statusOf(reply) >= 300; // which is an error of its own
    return isRefusal
        ? reply.error() != RemoteHostClosedError && reply.error() != OperationCanceledError
        : statusOf(reply) != 0 && reply.error() == NoError;
}
