#include "core/api/network_transport.h"

#include "core/api/network_request.h"
#include "core/async/race.h"
#include "core/log/log.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>

static constexpr qint64 largestReply = 33'554'432;

NetworkTransport::NetworkTransport(std::chrono::milliseconds timeout)
    : m_timeout(timeout)
{
}

NetworkTransport::~NetworkTransport() = default;

void NetworkTransport::connectAnew()
{
    std::erase_if(m_former, [](const auto& former) {
        return !former->template findChild<QNetworkReply*>({}, Qt::FindDirectChildrenOnly);
    });
    if (m_network)
        m_former.push_back(std::exchange(m_network, nullptr));
}

Task<std::optional<HttpReply>> NetworkTransport::send(HttpRequest request)
{
    if (!m_network)
        m_network = std::make_unique<QNetworkAccessManager>();
    QElapsedTimer time;
    time.start();

    QNetworkRequest outgoing = networkRequest(request);
    outgoing.setTransferTimeout(static_cast<int>(m_timeout.count()));
    QBuffer bytes(&request.body);
    bytes.open(QBuffer::ReadOnly);
    SentOnce body(bytes);
    const bool isRepeatable = request.method == "GET";
    if (!isRepeatable) {
        outgoing.setHeader(QNetworkRequest::ContentLengthHeader, request.body.size());
        outgoing.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
    }
    const std::unique_ptr<QNetworkReply, QScopedPointerDeleteLater> reply(
        m_network->sendCustomRequest(outgoing, request.method, isRepeatable ? nullptr : &body));
    const Promise<bool> finished;
    QObject::connect(reply.get(), &QNetworkReply::finished, [=] { finished.completeOnce(true); });
    reply->setReadBufferSize(largestReply + 1); // the service waits there, then it is cut off
    const auto isTooLarge = std::make_shared<bool>(false);
    QObject::connect(reply.get(), &QIODevice::readyRead, [reply = reply.get(), isTooLarge] {
        if (reply->bytesAvailable() <= largestReply)
            return;
        *isTooLarge = true;
        reply->abort();
    });
    const std::stop_callback stop(request.stop, [reply = reply.get()] { reply->abort(); });
    co_await finished;

    const int status = statusOf(*reply);
    const QString outcome = isWhole(*reply)
        ? QString::number(status)
        : QStringLiteral("no reply, error %1").arg(reply->error());
    // An address from somebody's message can be all that it takes to open what lies there.
    const QString place = request.followsRedirects ? request.url.host() : request.url.path();
    logInfo(QStringLiteral("NetworkTransport: %1 %2: %3, %4 ms")
            .arg(QString::fromLatin1(request.method), place, outcome)
            .arg(time.elapsed()));
    if (*isTooLarge)
        co_return HttpReply{.status = HttpReply::tooLarge};
    const bool isTimeout
        = reply->error() == QNetworkReply::OperationCanceledError && !request.stop.stop_requested();
    if (isTimeout && reply->manager() == m_network.get())
        connectAnew();
    if (!isWhole(*reply))
        co_return std::nullopt;
    co_return HttpReply{status, reply->rawHeaderPairs(), reply->readAll()};
}
