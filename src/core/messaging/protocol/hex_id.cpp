#include "core/messaging/protocol/hex_id.h"

#include <charconv>

QString hexIdText(quint64 id)
{
    return QString::number(id, 16);
}

std::expected<quint64, QString> parseHexId(QStringView text)
{
    const bool negative = text.startsWith(u'-');
    const auto digits = text.sliced(negative ? 1 : 0).toLatin1();
    if (digits.isEmpty())
        return std::unexpected(QStringLiteral("No digits"));

    quint64 id = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), id, 16);
    if (error == std::errc::result_out_of_range)
        return std::unexpected(QStringLiteral("Too many digits"));
    if (error != std::errc() || end != digits.end())
        return std::unexpected(QStringLiteral("Not radix digit"));
    return negative ? -id : id;
}

QString hexIdAsInPackets(const QString& text)
{
    const auto id = parseHexId(text);
    return id ? hexIdText(*id) : text;
}
