#include "core/api/network_transport.h"

#include "core/async/race.h"
#include "core/log/log.h"

#include <QElapsedTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>

#include <algorithm>

static constexpr qint64 largestReply = 33'554'432;

NetworkTransport::NetworkTransport(std::chrono::milliseconds timeout)
    : m_timeout(timeout)
{
}

NetworkTransport::~NetworkTransport() = default;

namespace {

// The body of a request that must not be sent again when the connection breaks before the answer:
// the service may have done already what it was asked for.
class SentOnce : public QIODevice {
public:
    explicit SentOnce(QByteArray body)
        : m_rest(std::move(body))
    {
        open(ReadOnly);
    }
    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    qint64 bytesAvailable() const override { return m_rest.size() + QIODevice::bytesAvailable(); }

protected:
    qint64 readData(char* data, qint64 size) override
    {
        const QByteArray read = m_rest.first(std::min(size, m_rest.size()));
        std::ranges::copy(read, data);
        m_rest.remove(0, read.size());
        return read.size();
    }
    qint64 writeData(const char* /*data*/, qint64 /*size*/) override { return -1; }

private:
    QByteArray m_rest;
};

} // namespace

static QNetworkRequest networkRequest(const HttpRequest& request)
{
    QNetworkRequest result(request.url);
    for (const auto& [name, value] : request.headers)
        result.setRawHeader(name, value);
    // A redirect would carry the access token to whatever host it names.
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
        request.followsRedirects ? QNetworkRequest::NoLessSafeRedirectPolicy
                                 : QNetworkRequest::ManualRedirectPolicy);
    // Nothing of one user's requests may come back in the next one's.
    result.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    result.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    return result;
}

Task<std::optional<HttpReply>> NetworkTransport::send(HttpRequest request)
{
    if (!m_network)
        m_network = std::make_unique<QNetworkAccessManager>();
    QElapsedTimer time;
    time.start();

    QNetworkRequest outgoing = networkRequest(request);
    outgoing.setTransferTimeout(static_cast<int>(m_timeout.count()));
    SentOnce body(request.body);
    const bool isRepeatable = request.method == "GET";
    if (!isRepeatable) {
        outgoing.setHeader(QNetworkRequest::ContentLengthHeader, request.body.size());
        outgoing.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
    }
    const std::unique_ptr<QNetworkReply, QScopedPointerDeleteLater> reply(
        m_network->sendCustomRequest(outgoing, request.method, isRepeatable ? nullptr : &body));
    const OnceCompleter<bool> finished;
    QObject::connect(reply.get(), &QNetworkReply::finished, [=] { finished.completeOnce(true); });
    reply->setReadBufferSize(largestReply + 1); // the service waits there, then it is cut off
    QObject::connect(reply.get(), &QIODevice::readyRead, [reply = reply.get()] {
        if (reply->bytesAvailable() > largestReply)
            reply->abort();
    });
    co_await finished;

    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // A reply cut short has a status, but it isn't the service's answer.
    const bool isWhole = status != 0 && reply->error() != QNetworkReply::RemoteHostClosedError
        && reply->error() != QNetworkReply::OperationCanceledError;
    const QString outcome = isWhole ? QString::number(status)
                                    : QStringLiteral("no reply, error %1").arg(reply->error());
    logInfo(QStringLiteral("NetworkTransport: %1 %2: %3, %4 ms")
            .arg(QString::fromLatin1(request.method), request.url.path(), outcome)
            .arg(time.elapsed()));
    if (!isWhole)
        co_return std::nullopt;
    co_return HttpReply{status, reply->rawHeaderPairs(), reply->readAll()};
}
