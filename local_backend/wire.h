#pragma once

#include <QByteArray>
#include <QHash>
#include <QString>

#include <variant>

// Encodes and decodes the messaging protocol. It shares no code with the client's codec, so that
// tests find errors in either of them.

// Writes values without field numbers: little-endian numbers, and texts after their length.
class FixedWriter {
public:
    FixedWriter& u8(quint8 value);
    FixedWriter& u16(quint16 value);
    FixedWriter& u32(quint32 value);
    FixedWriter& u64(quint64 value);
    FixedWriter& text(const QByteArray& text);

    QByteArray bytes;
};

// Writes the fields of a Protocol Buffers message.
class FieldWriter {
public:
    FieldWriter& varint(int field, quint64 value);
    FieldWriter& fixed32(int field, quint32 value);
    FieldWriter& fixed64(int field, quint64 value);
    FieldWriter& text(int field, const QByteArray& text);

    QByteArray bytes;

private:
    void writeVarint(quint64 value);
};

// Reads the fields of a Protocol Buffers message. Missing fields are 0 or empty.
class FieldReader {
public:
    explicit FieldReader(const QByteArray& message);

    bool has(int field) const { return m_fields.contains(field); }
    quint64 number(int field) const;
    QByteArray text(int field) const;
    QList<QByteArray> texts(int field) const; // all values of a repeated field

private:
    QMultiHash<int, std::variant<quint64, QByteArray>> m_fields;
};

// A packet with its type.
struct Frame {
    quint32 type = 0;
    QByteArray payload;

    QByteArray bytes() const;
};

QList<Frame> framesOf(const QByteArray& message);

quint32 readU32(const QByteArray& bytes, qsizetype offset);
quint64 readU64(const QByteArray& bytes, qsizetype offset);
