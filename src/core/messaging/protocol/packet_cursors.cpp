#include "core/messaging/protocol/packet_cursors.h"

#include <QtEndian>

template <class Number>
static Number readNumber(PacketReader& reader)
{
    return qFromLittleEndian<Number>(reader.readBytes(sizeof(Number)).data());
}

template <class Number>
static void append(QByteArray& bytes, Number value)
{
    value = qToLittleEndian(value);
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

quint8 PacketReader::readUint8()
{
    return readNumber<quint8>(*this);
}

quint16 PacketReader::readUint16LE()
{
    return readNumber<quint16>(*this);
}

quint32 PacketReader::readUint32LE()
{
    return readNumber<quint32>(*this);
}

quint64 PacketReader::readId64()
{
    return readNumber<quint64>(*this);
}

QByteArrayView PacketReader::readBytes(qsizetype count)
{
    if (count > remaining())
        throw ProtocolError(QStringLiteral("The packet ends too early"));
    const auto bytes = m_bytes.first(count);
    m_bytes = m_bytes.sliced(count);
    return bytes;
}

QString PacketReader::readLatin1Text()
{
    return QString::fromLatin1(readBytes(readUint32LE()));
}

QString PacketReader::readUtf8Text()
{
    const auto bytes = readBytes(readUint32LE());
    if (!QUtf8StringView(bytes.data(), bytes.size()).isValidUtf8())
        throw ProtocolError(QStringLiteral("Malformed UTF-8 text"));
    return QString::fromUtf8(bytes);
}

PacketWriter& PacketWriter::writeUint8(quint8 value)
{
    append(m_bytes, value);
    return *this;
}

PacketWriter& PacketWriter::writeUint32LE(quint32 value)
{
    append(m_bytes, value);
    return *this;
}

PacketWriter& PacketWriter::writeId64(quint64 value)
{
    append(m_bytes, value);
    return *this;
}

PacketWriter& PacketWriter::writeBytes(QByteArrayView bytes)
{
    m_bytes.append(bytes);
    return *this;
}

PacketWriter& PacketWriter::writeUtf8Text(const QString& text)
{
    const auto utf8 = text.toUtf8();
    return writeUint32LE(quint32(utf8.size())).writeBytes(utf8);
}
