#include "core/api/network_transport.h"

#include "core/api/network_request.h"
#include "core/async/race.h"
#include "core/log/log.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>

static constexpr qint64 maxReplySize = 33'554'432;
static constexpr int minBytesPerMillisecond = 5; // slower uploads may time out
static constexpr qint64 maxQueueTime = 300'000;

// Aborts a request if no data is transferred for too long. Qt opens at most six connections to a
// host and queues other requests. Their timeouts restart whenever one of the six transfers data.
class ReplyTimeout {
public:
    ReplyTimeout(QNetworkReply& reply, std::chrono::milliseconds duration,
        std::vector<ReplyTimeout*>& queue, bool isSendingReported)
        : m_host(reply.url().authority())
        , m_queue(queue)
    {
        m_timer.setSingleShot(true);
        m_timer.setInterval(duration);
        QObject::connect(&m_timer, &QTimer::timeout, &reply, &QNetworkReply::abort);
        const auto restartAt = [&](auto signal) {
            QObject::connect(&reply, signal, &m_timer, [this] { restart(); });
        };
        restartAt(&QNetworkReply::socketStartedConnecting);
        restartAt(&QNetworkReply::requestSent);
        restartAt(&QNetworkReply::uploadProgress);
        restartAt(&QNetworkReply::metaDataChanged);
        restartAt(&QNetworkReply::readyRead);
        if (isSendingReported)
            m_queue.push_back(this);
        m_sinceStart.start();
        m_timer.start();
    }
    ~ReplyTimeout() { std::erase(m_queue, this); }
    Q_DISABLE_COPY_MOVE(ReplyTimeout)

private:
    void restart()
    {
        std::erase(m_queue, this);
        m_timer.start();
        for (ReplyTimeout* queued : m_queue) {
            if (queued->m_host == m_host && !queued->m_sinceStart.hasExpired(maxQueueTime))
                queued->m_timer.start();
        }
    }

    QString m_host;
    std::vector<ReplyTimeout*>& m_queue;
    QTimer m_timer;
    QElapsedTimer m_sinceStart;
};

NetworkTransport::NetworkTransport(std::chrono::milliseconds timeout)
    : m_timeout(timeout)
{
}

NetworkTransport::~NetworkTransport() = default;

void NetworkTransport::reconnectNow()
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
    QBuffer bytes(&request.body);
    bytes.open(QBuffer::ReadOnly);
    UnrepeatableBody body(bytes);
    const bool isRepeatable = request.method == "GET";
    if (!isRepeatable) {
        outgoing.setHeader(QNetworkRequest::ContentLengthHeader, request.body.size());
        outgoing.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
    }
    const std::unique_ptr<QNetworkReply, QScopedPointerDeleteLater> reply(
        m_network->sendCustomRequest(outgoing, request.method, isRepeatable ? nullptr : &body));
    const Promise<bool> finished;
    QObject::connect(reply.get(), &QNetworkReply::finished, [=] { finished.completeOnce(true); });

    const std::chrono::milliseconds sendingTime(request.body.size() / minBytesPerMillisecond);
    // Qt doesn't report when it sends a change without a body.
    const bool isSendingReported = isRepeatable || !request.body.isEmpty();
    const ReplyTimeout timeout(*reply, m_timeout + sendingTime, m_queued, isSendingReported);
    reply->setReadBufferSize(maxReplySize + 1); // Qt reads no more than that
    const auto isTooLarge = std::make_shared<bool>(false);
    QObject::connect(reply.get(), &QIODevice::readyRead, [reply = reply.get(), isTooLarge] {
        if (reply->bytesAvailable() <= maxReplySize)
            return;
        *isTooLarge = true;
        reply->abort();
    });
    const std::stop_callback stop(request.stop, [reply = reply.get()] { reply->abort(); });
    co_await finished;

    const int status = statusOf(*reply);
    const bool isComplete = isWhole(*reply, reply->bytesAvailable());
    const QString outcome = isComplete ? QString::number(status)
                                       : QStringLiteral("no reply, error %1").arg(reply->error());
    // A URL from a message may be enough to open a private file, so only its host is logged.
    const QString loggedAddress
        = request.followsRedirects ? request.url.host() : request.url.path();
    logInfo(QStringLiteral("%1 %2: %3, %4 ms")
            .arg(QString::fromLatin1(request.method), loggedAddress, outcome)
            .arg(time.elapsed()));
    if (*isTooLarge)
        co_return HttpReply{.status = HttpReply::tooLarge};
    const bool isTimeout
        = reply->error() == QNetworkReply::OperationCanceledError && !request.stop.stop_requested();
    if (isTimeout && reply->manager() == m_network.get())
        reconnectNow();
    if (!isComplete)
        co_return std::nullopt;
    co_return HttpReply{status, reply->rawHeaderPairs(), reply->readAll()};
}
