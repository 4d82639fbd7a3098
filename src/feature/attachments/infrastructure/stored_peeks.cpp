/*
 * Puts a store in front of another source of peeks. getPeeks() answers from the store if it finds
 * a readable entry and the caller accepts an older one; otherwise ask() gets the reply from the
 * service and stores it for later calls. toBytes() and fromBytes() define the stored format:
 * version, time, count and then the peeks.
 */
#include "feature/attachments/infrastructure/stored_peeks.h"

#include <QDataStream>

static constexpr qint64 secondsPerDay = 86'400;

// Stored before each reply. Increase it when the stored format changes.
static constexpr quint32 formatVersion = 3;

static QDataStream& operator<<(QDataStream& out, const Peek& peek)
{
    // The order and types must match those in operator>>, or every later field is read wrongly.
    return out << peek.link << peek.host << quint8(peek.type) << peek.title << peek.imageUrl
               << peek.previewUrl << peek.fileName << peek.directDownloadLink;
}

static QDataStream& operator>>(QDataStream& in, Peek& peek)
{
    quint8 type = 0;
    in >> peek.link >> peek.host >> type >> peek.title >> peek.imageUrl >> peek.previewUrl
        >> peek.fileName >> peek.directDownloadLink;
    // A number beyond the known types becomes unknown. This needs unknown to stay the highest
    // value of the enum.
    peek.type = PeekType(std::min(type, quint8(PeekType::unknown)));
    return in;
}

namespace {

struct StoredReply {
    qint64 time = 0; // in seconds since 1970
    QList<Peek> peeks;
};

} // namespace

static QByteArray toBytes(const StoredReply& reply)
{
    QByteArray bytes;
    QDataStream out(&bytes, QDataStream::WriteOnly);
    out << formatVersion << reply.time << qint32(reply.peeks.size());
    for (const Peek& peek : reply.peeks)
        out << peek;
    return bytes;
}

static std::optional<StoredReply> fromBytes(const QByteArray& bytes)
{
    QDataStream in(bytes);
    quint32 storedVersion = 0;
    qint32 count = 0;
    StoredReply reply;
    in >> storedVersion >> reply.time >> count;
    // An entry in another format counts as not stored, so the service is asked and the entry
    // replaced. Empty bytes leave the version at 0 and end here too.
    if (storedVersion != formatVersion)
        return std::nullopt;
    // The status is checked in each round, so that a damaged count of billions stops where the
    // data ends.
    for (qint32 i = 0; i < count && in.status() == QDataStream::Ok; ++i) {
        Peek peek;
        in >> peek;
        reply.peeks.append(peek);
    }
    return in.status() == QDataStream::Ok ? std::optional(reply) : std::nullopt;
}

static QString keyOf(const QString& link)
{
    return QStringLiteral("peek ") + link;
}

Task<ApiResult<QList<Peek>>> StoredPeeks::getPeeks(QString link, PeekAge age)
{
    if (age == PeekAge::now)
        co_return co_await ask(link);
    const auto bytes = co_await m_store->read(keyOf(link));
    const auto stored = bytes ? fromBytes(*bytes) : std::nullopt;
    if (!stored)
        co_return co_await ask(link);
    // A reply stored at second 1,000,000 is refreshed from 1,086,401 on. Nobody waits for the
    // refresh, so this caller still gets the old peeks.
    if (stored->time + secondsPerDay < m_clock->now().toSecsSinceEpoch())
        std::ignore = ask(link);
    co_return stored->peeks;
}

Task<ApiResult<QList<Peek>>> StoredPeeks::ask(QString link)
{
    auto reply = co_await m_service->getPeeks(link, PeekAge::now);
    // Failures and empty replies aren't stored, so they don't replace an older reply that has
    // peeks.
    if (reply && !reply->isEmpty()) {
        std::ignore
            = m_store->write(keyOf(link), toBytes({m_clock->now().toSecsSinceEpoch(), *reply}));
    }
    co_return reply;
}
