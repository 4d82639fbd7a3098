#pragma once

#include <QByteArray>
#include <QString>

#include <stdexcept>

// An invalid packet. decodePacket() and encodePacket() catch it and return its text as their error.
class ProtocolError : public std::runtime_error {
public:
    explicit ProtocolError(const QString& message)
        : std::runtime_error(message.toStdString())
    {
    }
};

// Reads little-endian values one after another. Throws a ProtocolError if too few bytes are left.
class PacketReader {
public:
    explicit PacketReader(QByteArrayView bytes)
        : m_bytes(bytes)
    {
    }

    qsizetype remaining() const { return m_bytes.size(); }

    quint8 readUint8();
    quint16 readUint16LE();
    quint32 readUint32LE();
    quint64 readId64();
    QByteArrayView readBytes(qsizetype count); // points into the constructor's `bytes`
    QString readLatin1Text(); // begins with its length
    QString readUtf8Text(); // begins with its length; malformed text is an error

private:
    QByteArrayView m_bytes;
};

// Writes little-endian values one after another.
class PacketWriter {
public:
    explicit PacketWriter(qsizetype expectedSize = 0) { m_bytes.reserve(expectedSize); }

    PacketWriter& writeUint8(quint8 value);
    PacketWriter& writeUint32LE(quint32 value);
    PacketWriter& writeId64(quint64 value);
    PacketWriter& writeBytes(QByteArrayView bytes);
    PacketWriter& writeUtf8Text(const QString& text); // writes its length first

    QByteArray bytes() const { return m_bytes; }

private:
    QByteArray m_bytes;
};
