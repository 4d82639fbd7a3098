/*
 * Parses HTTP requests from a socket as bytes arrive. next() reads the head once, then adds to the
 * body on each call until nothing is missing, so it has to be called again when more data arrives.
 * The unfinished request and its count of missing bytes are kept between calls.
 */
#include "request_reader.h"

#include <QUrl>

static constexpr qint64 maxHeadSize = 64 * 1024;
static constexpr qint64 maxBodyInMemory = 1024 * 1024;

std::optional<Request> RequestReader::next()
{
    if (!m_request && !readHead())
        return std::nullopt;
    readBody();
    if (m_missing > 0 || !m_socket.isOpen())
        return std::nullopt;
    if (m_request->file)
        m_request->file->flush();
    // QUrlQuery doesn't turn a plus sign into a space. This must happen before percent-decoding,
    // so that "%2B" remains a plus sign.
    if (m_request->headers.value("content-type").startsWith("application/x-www-form-urlencoded"))
        m_request->form
            = QUrlQuery(QString::fromUtf8(QByteArray(m_request->body).replace('+', ' ')));
    // Clears m_request, so that the next call starts with a new head.
    return std::exchange(m_request, std::nullopt);
}

bool RequestReader::readHead()
{
    // Only peeks, so an incomplete head stays in the socket and is searched again.
    const auto seen = m_socket.peek(maxHeadSize);
    const auto end = seen.indexOf("\r\n\r\n");
    if (end < 0) {
        const bool isHttp = seen.isEmpty() || (seen[0] >= 'A' && seen[0] <= 'Z'); // else TLS
        if (!isHttp || seen.size() == maxHeadSize)
            m_socket.abort();
        return false;
    }
    m_socket.skip(end + 4);
    auto lines = seen.first(end).split('\n');
    const auto first = lines.takeFirst().trimmed().split(' ');
    const auto url = QUrl::fromEncoded(first.value(1));
    m_request.emplace(
        Request{.method = first[0], .path = url.path(), .query = QUrlQuery(url.query())});
    for (const auto& line : lines) {
        const auto colon = line.indexOf(':');
        m_request->headers[line.first(std::max<qsizetype>(colon, 0)).toLower()]
            = line.mid(colon + 1).trimmed();
    }
    m_missing = m_request->headers.value("content-length").toLongLong();
    if (m_missing > maxBodyInMemory) {
        m_request->file = std::make_shared<QTemporaryFile>(m_folder + QStringLiteral("/upload"));
        if (!m_request->file->open())
            m_socket.abort();
    }
    if (m_request->headers.value("expect") == "100-continue")
        m_socket.write("HTTP/1.1 100 Continue\r\n\r\n");
    const auto accepted = abortAfter ? abortAfter(*m_request) : -1;
    // With a body of 1000 bytes of which 300 are accepted, this is 700, and readBody() aborts once
    // 700 or fewer are missing.
    m_abortAt = accepted < 0 ? -1 : m_missing - accepted;
    return m_socket.isOpen();
}

void RequestReader::readBody()
{
    while (m_missing > 0 && m_socket.bytesAvailable() > 0) {
        const auto bytes = m_socket.read(std::min(m_missing, maxBodyInMemory));
        m_missing -= bytes.size();
        if (m_abortAt >= m_missing || (m_request->file && m_request->file->write(bytes) < 0))
            return m_socket.abort();
        if (!m_request->file)
            m_request->body += bytes;
    }
}
