#pragma once

#include <QString>

#include <expected>

// Ids are 64-bit numbers in packets and strings everywhere else: lower-case hexadecimal digits
// without leading zeros.
QString hexIdText(quint64 id);

// Accepts a leading "-". The error is "No digits", "Too many digits" or "Not radix digit".
std::expected<quint64, QString> parseHexId(QStringView text);

// Converts an id to the form of hexIdText(). Other services may use capitals or leading zeros.
QString hexIdAsInPackets(const QString& text);
