#include "core/api/file_transfers.h"

#include "core/api/network_request.h"
#include "core/async/own_thread.h"
#include "core/log/log.h"

#include <QCryptographicHash>
#include <QEventLoop>
#include <QFileDevice>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>

#include <sys/stat.h>
#include <unistd.h>

using namespace std::chrono_literals;

static constexpr auto maxPause = 30s;
// The system buffers up to 4 MB and accepts more data only after it has sent a third of the buffer.
// This takes long on a slow connection.
static constexpr auto maxSendingTime = 2min;
static constexpr auto maxStoringTime = 10min; // from the last byte to the reply
static constexpr qint64 maxAnswerSize = 1'048'576;
static constexpr qint64 chunkSize = 262'144;

namespace {

// Reads a file as it was when it was opened, without data that is appended later, as to a log. Ends
// the transfer if the file gets shorter or is overwritten.
class SentFile : public UnrepeatableBody {
public:
    explicit SentFile(QIODevice& file)
        : UnrepeatableBody(file)
        , m_file(qobject_cast<QFileDevice*>(&file))
        , m_length(bytesAvailable())
        , m_changed(lastChange())
    {
    }

    qint64 length() const { return m_length; }

protected:
    qint64 readData(char* data, qint64 size) override
    {
        if (atEnd())
            return 0;
        const qint64 read = UnrepeatableBody::readData(data, size);
        if (read > 0) {
            m_sentHash.addData({data, read});
            if (isUnchanged())
                return read;
        }
        Q_EMIT readChannelFinished();
        return 0;
    }

private:
    using Time = std::pair<time_t, long>;

    Time lastChange() const
    {
        struct stat state = {};
        if (m_file)
            fstat(m_file->handle(), &state);
        return {state.st_mtim.tv_sec, state.st_mtim.tv_nsec};
    }

    // Whether the file still begins with the data that was sent. A new modification time doesn't
    // prove a change, because other programs set it and logs grow, so the contents are compared. If
    // the time changes constantly, they are compared only when the sent data has doubled, and at
    // the end.
    bool isUnchanged()
    {
        const qint64 sent = m_length - bytesAvailable();
        const Time changed = lastChange();
        if (changed == m_changed || (sent < 2 * m_compared && !atEnd()))
            return true;
        m_changed = changed;
        m_compared = sent;
        return hashOfBeginning(sent) == m_sentHash.result();
    }

    QByteArray hashOfBeginning(qint64 length) const
    {
        QCryptographicHash hash(hashMethod);
        QByteArray bytes(chunkSize, Qt::Uninitialized);
        for (qint64 done = 0; done < length;) {
            const qint64 read
                = pread(m_file->handle(), bytes.data(), std::min(chunkSize, length - done), done);
            if (read <= 0)
                return {};
            hash.addData({bytes.constData(), read});
            done += read;
        }
        return hash.result();
    }

    static constexpr auto hashMethod = QCryptographicHash::Blake2b_256;

    QFileDevice* m_file; // null if the content is in memory
    qint64 m_length;
    Time m_changed;
    qint64 m_compared = 0; // bytes sent when the file was last compared
    QCryptographicHash m_sentHash{hashMethod};
};

// A single upload or download. Used on its own thread.
class Transfer {
public:
    explicit Transfer(std::stop_token stop)
        : m_stop(std::move(stop))
    {
    }

    // Blocks until the transfer ends and returns whether the reply is complete. `take` reads the
    // data that has arrived.
    template <std::invocable<QNetworkReply&> Take>
    bool run(const QNetworkRequest& request, const QByteArray& method, SentFile* body, Take take)
    {
        m_reply.reset(m_network.sendCustomRequest(request, method, body));
        QNetworkReply& reply = *m_reply;
        QEventLoop loop;
        QTimer pause;
        QObject::connect(&reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
        QObject::connect(&pause, &QTimer::timeout, &reply, &QNetworkReply::abort);
        if (body) {
            QObject::connect(&reply, &QNetworkReply::uploadProgress, [&](qint64 sent) {
                pause.start(sent < body->length() ? maxSendingTime : maxStoringTime);
            });
            QObject::connect(body, &QIODevice::readChannelFinished, &reply, &QNetworkReply::abort,
                Qt::QueuedConnection);
        }
        qint64 received = 0;
        const auto takeNext = [&] {
            const qint64 available = reply.bytesAvailable();
            take(reply);
            received += available - reply.bytesAvailable();
        };
        QObject::connect(&reply, &QIODevice::readyRead, [&] {
            pause.start(maxPause);
            takeNext();
        });
        reply.setReadBufferSize(4 * chunkSize); // Qt stops reading when it's full
        pause.start(maxPause);
        const std::stop_callback end(m_stop, [&] {
            QMetaObject::invokeMethod(&reply, &QNetworkReply::abort, Qt::QueuedConnection);
        });
        loop.exec();
        if (reply.isReadable())
            takeNext();
        logInfo(QStringLiteral("%1: status %2, error %3")
                .arg(QString::fromLatin1(method))
                .arg(status())
                .arg(reply.error()));
        return isWhole(reply, received);
    }

    int status() const { return statusOf(*m_reply); }
    HttpHeaders headers() const { return m_reply->rawHeaderPairs(); }

private:
    std::stop_token m_stop;
    QNetworkAccessManager m_network;
    std::unique_ptr<QNetworkReply> m_reply;
};

} // namespace

static std::optional<HttpReply> upload(
    const HttpRequest& request, const OpenFile& open, const std::stop_token& stop)
{
    const std::unique_ptr<QIODevice> file = stop.stop_requested() ? nullptr : open();
    if (!file)
        return std::nullopt;
    SentFile body(*file);
    QNetworkRequest outgoing = networkRequest(request);
    outgoing.setHeader(QNetworkRequest::ContentLengthHeader, body.length());
    outgoing.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);

    QByteArray replyBody;
    Transfer transfer(stop);
    const bool isWhole = transfer.run(outgoing, request.method, &body, [&](QNetworkReply& reply) {
        replyBody += reply.readAll();
        if (replyBody.size() > maxAnswerSize)
            reply.abort();
    });
    if (!isWhole)
        return std::nullopt;
    return HttpReply{transfer.status(), transfer.headers(), replyBody};
}

static std::optional<HttpReply> download(
    const HttpRequest& request, const OpenTarget& open, const std::stop_token& stop)
{
    static constexpr int insufficientStorage = 507;
    if (stop.stop_requested())
        return std::nullopt;
    const std::unique_ptr<FileTarget> target = open();
    QNetworkRequest outgoing = networkRequest(request);
    outgoing.setRawHeader("Accept-Encoding", "identity"); // Qt refuses high compression ratios

    bool hasSpace = true;
    qint64 errorReplySize = 0;
    Transfer transfer(stop);
    const bool isWhole = transfer.run(outgoing, "GET", nullptr, [&](QNetworkReply& reply) {
        if (statusOf(reply) != 200)
            errorReplySize += reply.readAll().size();
        while (hasSpace && reply.bytesAvailable() > 0)
            hasSpace = target->write(reply.read(chunkSize));
        if (!hasSpace || errorReplySize > maxAnswerSize)
            reply.abort();
    });
    if (!hasSpace)
        return HttpReply{.status = insufficientStorage};
    if (!isWhole || stop.stop_requested())
        return std::nullopt;
    if (transfer.status() == 200 && !target->keep())
        return HttpReply{.status = insufficientStorage};
    return HttpReply{transfer.status(), transfer.headers(), {}};
}

Task<std::optional<HttpReply>> uploadFile(HttpRequest request, OpenFile open, std::stop_token stop)
{
    co_return co_await runInOwnThread([=] { return upload(request, open, stop); });
}

Task<std::optional<HttpReply>> downloadFile(
    HttpRequest request, OpenTarget open, std::stop_token stop)
{
    co_return co_await runInOwnThread([=] { return download(request, open, stop); });
}
