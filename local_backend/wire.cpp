/*
 * Turns packets of the messaging protocol into bytes and back. A packet is a 4-byte type, a 4-byte
 * length and a payload; Frame::bytes writes one, and framesOf splits a message into them. Payloads
 * hold either plain values in an agreed order (FixedWriter) or numbered fields (FieldWriter,
 * FieldReader). Numbers of fixed width are little-endian and go through append and read. Reading
 * reports no errors: missing or cut-off data yields 0, shorter texts or fewer results.
 */
#include "wire.h"

#include <QtEndian>

// The lowest three bits of a field's tag, which tell how its value is stored. FieldReader stops at
// other types, because it can't know how many bytes to skip.
enum WireType { varintType = 0, fixed64Type = 1, textType = 2, fixed32Type = 5 };

template <class Number>
static void append(QByteArray& bytes, Number value)
{
    // Shifting makes the result independent of the machine's byte order: the quint32 140 becomes
    // 8C 00 00 00.
    for (size_t i = 0; i < sizeof value; ++i)
        bytes.append(char(quint64(value) >> (8 * i)));
}

template <class Number>
static Number read(const QByteArray& bytes, qsizetype offset)
{
    // The result doesn't tell a stored 0 from a read past the end. Where this matters, check the
    // size first, as framesOf does.
    if (offset < 0 || offset + qsizetype(sizeof(Number)) > bytes.size())
        return 0;
    return qFromLittleEndian<Number>(bytes.constData() + offset);
}

FixedWriter& FixedWriter::u8(quint8 value)
{
    append(bytes, value);
    return *this;
}

FixedWriter& FixedWriter::u16(quint16 value)
{
    append(bytes, value);
    return *this;
}

FixedWriter& FixedWriter::u32(quint32 value)
{
    append(bytes, value);
    return *this;
}

FixedWriter& FixedWriter::u64(quint64 value)
{
    append(bytes, value);
    return *this;
}

FixedWriter& FixedWriter::text(const QByteArray& text)
{
    u32(quint32(text.size()));
    bytes.append(text);
    return *this;
}

void FieldWriter::writeVarint(quint64 value)
{
    // Seven bits per byte, the lowest first; the top bit says that more bytes follow. 300 becomes
    // AC 02.
    for (; value >= 0x80; value >>= 7)
        bytes.append(char(value | 0x80));
    bytes.append(char(value));
}

FieldWriter& FieldWriter::varint(int field, quint64 value)
{
    writeVarint(quint64(field) << 3 | varintType);
    writeVarint(value);
    return *this;
}

FieldWriter& FieldWriter::fixed32(int field, quint32 value)
{
    writeVarint(quint64(field) << 3 | fixed32Type);
    append(bytes, value);
    return *this;
}

FieldWriter& FieldWriter::fixed64(int field, quint64 value)
{
    writeVarint(quint64(field) << 3 | fixed64Type);
    append(bytes, value);
    return *this;
}

FieldWriter& FieldWriter::text(int field, const QByteArray& text)
{
    // The field number stands above the three type bits: field 2 with a text has the tag 2 * 8 + 2
    // = 0x12.
    writeVarint(quint64(field) << 3 | textType);
    writeVarint(quint64(text.size()));
    bytes.append(text);
    return *this;
}

FieldReader::FieldReader(const QByteArray& message)
{
    qsizetype at = 0;
    const auto readVarint = [&] {
        quint64 value = 0;
        // Reads ten bytes at most. If the message ends earlier, the bits read so far count.
        for (int shift = 0; at < message.size() && shift < 64; shift += 7) {
            const auto byte = quint8(message[at++]);
            value |= quint64(byte & 0x7F) << shift;
            if (byte < 0x80)
                break;
        }
        return value;
    };
    while (at < message.size()) {
        const auto tag = readVarint();
        const int field = int(tag >> 3);
        switch (tag & 7) {
        case varintType:
            m_fields.insert(field, readVarint());
            break;
        case fixed64Type:
            // With fewer than 8 bytes left, the value is 0 and the new position lies past the end,
            // which ends the loop.
            m_fields.insert(field, readU64(message, at));
            at += 8;
            break;
        case fixed32Type:
            m_fields.insert(field, quint64(readU32(message, at)));
            at += 4;
            break;
        case textType: {
            const auto length = qMin(readVarint(), quint64(message.size() - at));
            m_fields.insert(field, message.mid(at, qsizetype(length)));
            at += qsizetype(length);
            break;
        }
        default:
            return;
        }
    }
}

quint64 FieldReader::number(int field) const
{
    // QMultiHash returns the newest value, so the last one counts if a field is repeated. A
    // missing field gives the variant's default, which is the number 0.
    const auto value = m_fields.value(field);
    const auto* number = std::get_if<quint64>(&value);
    return number ? *number : 0;
}

QByteArray FieldReader::text(int field) const
{
    const auto value = m_fields.value(field);
    const auto* text = std::get_if<QByteArray>(&value);
    return text ? *text : QByteArray();
}

QList<QByteArray> FieldReader::texts(int field) const
{
    QList<QByteArray> texts;
    for (const auto& value : m_fields.values(field)) {
        if (const auto* text = std::get_if<QByteArray>(&value))
            texts.prepend(*text); // QMultiHash returns the newest value first
    }
    return texts;
}

QByteArray Frame::bytes() const
{
    return FixedWriter().u32(type).text(payload).bytes;
}

QList<Frame> framesOf(const QByteArray& message)
{
    QList<Frame> frames;
    for (qsizetype at = 0; at + 8 <= message.size();) {
        const auto length = qsizetype(readU32(message, at + 4));
        // An incomplete packet ends the list; the complete ones before it are still returned.
        if (at + 8 + length > message.size())
            break;
        frames.append({readU32(message, at), message.mid(at + 8, length)});
        at += 8 + length;
    }
    return frames;
}

quint32 readU32(const QByteArray& bytes, qsizetype offset)
{
    return read<quint32>(bytes, offset);
}

quint64 readU64(const QByteArray& bytes, qsizetype offset)
{
    return read<quint64>(bytes, offset);
}
