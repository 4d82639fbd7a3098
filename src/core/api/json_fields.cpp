#include "core/api/json_fields.h"

#include <QJsonDocument>

#include <algorithm>

QJsonValue JsonFields::value(const QString& name, QJsonValue::Type type) const
{
    const QJsonValue found = m_object.value(name);
    if (found.type() != type)
        throw UnreadableReplyFailure(
            QStringLiteral("\"%1\" is missing or of the wrong type").arg(name));
    return found;
}

QString JsonFields::text(const QString& name) const
{
    return value(name, QJsonValue::String).toString();
}

std::optional<QString> JsonFields::optionalText(const QString& name) const
{
    return has(name) ? std::optional(text(name)) : std::nullopt;
}

qint64 JsonFields::integer(const QString& name) const
{
    const QJsonValue number = value(name, QJsonValue::Double);
    // toInteger() returns this default if the number has a fraction or doesn't fit into 64 bits.
    constexpr double limit = 9.2e18;
    return number.toInteger(static_cast<qint64>(std::clamp(number.toDouble(), -limit, limit)));
}

std::optional<qint64> JsonFields::optionalInteger(const QString& name) const
{
    return has(name) ? std::optional(integer(name)) : std::nullopt;
}

bool JsonFields::boolean(const QString& name) const
{
    return value(name, QJsonValue::Bool).toBool();
}

QJsonObject JsonFields::object(const QString& name) const
{
    return value(name, QJsonValue::Object).toObject();
}

QJsonArray JsonFields::array(const QString& name) const
{
    return value(name, QJsonValue::Array).toArray();
}

std::optional<QStringList> JsonFields::optionalTexts(const QString& name) const
{
    if (!has(name))
        return std::nullopt;
    QStringList texts;
    for (const auto& element : array(name)) {
        if (!element.isString())
            throw UnreadableReplyFailure(QStringLiteral("\"%1\" holds more than texts").arg(name));
        texts.append(element.toString());
    }
    return texts;
}

QJsonObject decodeJsonObject(const QByteArray& text)
{
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(text, &error);
    if (!document.isObject())
        throw UnreadableReplyFailure(QStringLiteral("no JSON object: ") + error.errorString());
    return document.object();
}
