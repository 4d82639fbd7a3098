/*
 * Turns single column values into the text from which the templates for whole rows build their
 * output and hash.
 */
#include "core/database/row_forms.h"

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
    // Local time, so the text depends on the computer's time zone.
    return value.toLocalTime().toString(Qt::ISODateWithMs);
}

QString toText(PeekType value)
{
    return QStringLiteral("PeekType.") + toJson(value).toString();
}

QString toText(const Interlocutor& value)
{
    return QStringLiteral("Interlocutor(id: %1, type: %2)").arg(value.id).arg(int(value.type));
}
