#pragma once

#include <QByteArray>
#include <QHash>
#include <QString>

#include <variant>

// The messaging protocol's bytes, written apart from the client's codec, so that a fault in one of
// the two shows.

// Numbers are little-endian. Texts have their length before them.
class FixedWriter {
public:
    FixedWriter& u8(quint8 value);
    FixedWriter& u16(quint16 value);
    FixedWriter& u32(quint32 value);
    FixedWriter& u64(quint64 value);
    FixedWriter& text(const QByteArray& text);

    QByteArray bytes;
};

// A Protocol Buffers message, field by field.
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

// What a Protocol Buffers message holds. A field that is missing reads as nothing.
class FieldReader {
public:
    explicit FieldReader(const QByteArray& message);

    bool has(int field) const { return m_fields.contains(field); }
    quint64 number(int field) const;
    QByteArray text(int field) const;
    QList<QByteArray> texts(int field) const; // of a repeated field

private:
    QMultiHash<int, std::variant<quint64, QByteArray>> m_fields;
};

// One packet of the wire.
struct Frame {
    quint32 type = 0;
    QByteArray payload;

    QByteArray bytes() const;
};

QList<Frame> framesOf(const QByteArray& message);

quint32 readU32(const QByteArray& bytes, qsizetype offset);
quint64 readU64(const QByteArray& bytes, qsizetype offset);
