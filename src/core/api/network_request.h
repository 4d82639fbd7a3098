#pragma once

#include "core/api/http_transport.h"

#include <QIODevice>
#include <QNetworkReply>
#include <QNetworkRequest>

#include <algorithm>

// The body of a request that Qt must not repeat. Qt would send it again if the connection breaks
// before the reply, when the service may already have carried out the request.
class UnrepeatableBody : public QIODevice {
public:
    // Sends only what `body` contains now, even if it grows.
    explicit UnrepeatableBody(QIODevice& body)
        : m_body(body)
        , m_remaining(body.size())
    {
        open(ReadOnly | Unbuffered);
    }
    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    bool atEnd() const override { return m_remaining == 0; }
    qint64 bytesAvailable() const override { return m_remaining; }

protected:
    qint64 readData(char* data, qint64 size) override
    {
        const qint64 read = m_body.read(data, std::min(size, m_remaining));
        m_remaining -= std::max(read, 0LL);
        return read;
    }
    qint64 writeData(const char* /*data*/, qint64 /*size*/) override { return -1; }

private:
    QIODevice& m_body;
    qint64 m_remaining;
};

inline QNetworkRequest networkRequest(const HttpRequest& request)
{
    QNetworkRequest result(request.url);
    if (!request.address.isEmpty()) {
        // The Host header and the certificate still need the host's name.
        QUrl url = request.url;
        const QUrl withoutPassword = url.adjusted(QUrl::RemoveUserInfo);
        result.setRawHeader("Host", withoutPassword.authority(QUrl::FullyEncoded).toLatin1());
        result.setPeerVerifyName(url.host());
        url.setHost(request.address);
        result.setUrl(url);
    }
    // With HTTP/2, Qt 6.4 sends all requests for a host over one connection, even if that is dead.
    result.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
    for (const auto& [name, value] : request.headers)
        result.setRawHeader(name, value);
    // Qt would send the access token to any host that a redirect names.
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
        request.followsRedirects && request.address.isEmpty()
            ? QNetworkRequest::NoLessSafeRedirectPolicy
            : QNetworkRequest::ManualRedirectPolicy);
    // Cookies of one user must not be sent with the requests of the next user.
    result.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    result.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    return result;
}

// Returns the HTTP status, or 0 if there is no reply.
inline int statusOf(const QNetworkReply& reply)
{
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

// Whether the reply is complete. The status alone doesn't tell: it arrives before the body. `size`
// is the received size of the body, because Qt may report no error if the connection closes too
// early.
inline bool isWhole(const QNetworkReply& reply, qint64 size)
{
    using enum QNetworkReply::NetworkError;
    const bool isUnsuccessful = statusOf(reply) >= 300; // Qt reports most of these as errors
    if (isUnsuccessful)
        return reply.error() != RemoteHostClosedError && reply.error() != OperationCanceledError;
    const QVariant length = reply.header(QNetworkRequest::ContentLengthHeader);
    const bool isCompressed = reply.hasRawHeader("Content-Encoding");
    return statusOf(reply) != 0 && reply.error() == NoError
        && (isCompressed || !length.isValid() || length.toLongLong() == size);
}
