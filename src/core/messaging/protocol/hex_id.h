#pragma once

#include <QString>

#include <expected>

// Ids are numbers of 64 bits on the wire and texts everywhere else: lower-case hexadecimal digits
// without leading zeros.
QString hexIdText(quint64 id);

// A leading "-" makes the number negative. The error is "No digits" or "Not radix digit".
std::expected<quint64, QString> parseHexId(QStringView text);

// The same id as packets give it. Other services may write it with capitals or leading zeros.
QString hexIdAsInPackets(const QString& text);
