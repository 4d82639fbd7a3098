#include "core/database/row_forms.h"

QString rowFieldName(std::string_view column)
{
    QString name;
    bool isWordStart = false;
    for (const QChar character : QString::fromLatin1(column.data(), qsizetype(column.size()))) {
        if (character != u'_')
            name += isWordStart ? character.toUpper() : character;
        isWordStart = character == u'_';
    }
    return name;
}

QString toText(qint64 value)
{
    return QString::number(value);
}

QString toText(bool value)
{
    return value ? QStringLiteral("true") : QStringLiteral("false");
}

QString toText(const QString& value)
{
    return value;
}

QString toText(const QDateTime& value)
{
    return value.toString(Qt::ISODateWithMs);
}

QString toText(PeekType value)
{
    return QStringLiteral("PeekType.") + toJson(value).toString();
}

QString toText(const Interlocutor& value)
{
    return QStringLiteral("Interlocutor(id: %1, type: %2)").arg(value.id).arg(int(value.type));
}
