#include "feature/attachments/infrastructure/stored_peeks.h"

#include <QDataStream>

static constexpr qint64 secondsOfADay = 86'400;

// Stands before all that is stored, and changes with its form.
static constexpr quint32 form = 3;

static QDataStream& operator<<(QDataStream& out, const Peek& peek)
{
    return out << peek.link << peek.host << quint8(peek.type) << peek.title << peek.imageUrl
               << peek.previewUrl << peek.fileName << peek.directDownloadLink;
}

static QDataStream& operator>>(QDataStream& in, Peek& peek)
{
    quint8 type = 0;
    in >> peek.link >> peek.host >> type >> peek.title >> peek.imageUrl >> peek.previewUrl
        >> peek.fileName >> peek.directDownloadLink;
    peek.type = PeekType(std::min(type, quint8(PeekType::unknown)));
    return in;
}

namespace {

struct StoredAnswer {
    qint64 time = 0; // in seconds since 1970
    QList<Peek> peeks;
};

} // namespace

static QByteArray toBytes(const StoredAnswer& answer)
{
    QByteArray bytes;
    QDataStream out(&bytes, QDataStream::WriteOnly);
    out << form << answer.time << qint32(answer.peeks.size());
    for (const Peek& peek : answer.peeks)
        out << peek;
    return bytes;
}

static std::optional<StoredAnswer> fromBytes(const QByteArray& bytes)
{
    QDataStream in(bytes);
    quint32 storedForm = 0;
    qint32 count = 0;
    StoredAnswer answer;
    in >> storedForm >> answer.time >> count;
    if (storedForm != form)
        return std::nullopt;
    for (qint32 i = 0; i < count && in.status() == QDataStream::Ok; ++i) {
        Peek peek;
        in >> peek;
        answer.peeks.append(peek);
    }
    return in.status() == QDataStream::Ok ? std::optional(answer) : std::nullopt;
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
    if (stored->time + secondsOfADay < m_clock->now().toSecsSinceEpoch())
        std::ignore = ask(link);
    co_return stored->peeks;
}

Task<ApiResult<QList<Peek>>> StoredPeeks::ask(QString link)
{
    auto answer = co_await m_service->getPeeks(link, PeekAge::now);
    if (answer && !answer->isEmpty()) {
        std::ignore
            = m_store->write(keyOf(link), toBytes({m_clock->now().toSecsSinceEpoch(), *answer}));
    }
    co_return answer;
}
