#pragma once

#include "core/api/api_result.h"

#include <QJsonArray>
#include <QJsonObject>

// Reads the members of a JSON object. One that is missing or of another type is an
// UnreadableReplyFailure; an optional one may be missing or null.
class JsonFields {
public:
    explicit JsonFields(QJsonObject object)
        : m_object(std::move(object))
    {
    }

    QString text(const QString& name) const;
    std::optional<QString> optionalText(const QString& name) const;

    // A number without its fraction.
    qint64 integer(const QString& name) const;
    std::optional<qint64> optionalInteger(const QString& name) const;

    bool truth(const QString& name) const;
    QJsonObject object(const QString& name) const;
    QJsonArray array(const QString& name) const;
    std::optional<QStringList> optionalTexts(const QString& name) const;

private:
    QJsonValue value(const QString& name, QJsonValue::Type type) const;
    bool has(const QString& name) const
    {
        return !m_object.value(name).isNull() && m_object.contains(name);
    }

    QJsonObject m_object;
};

// An UnreadableReplyFailure when the text is no JSON object.
QJsonObject decodeJsonObject(const QByteArray& text);

// The member of an enumeration whose JSON text this is.
template <class Enumeration>
Enumeration decodeEnumValue(
    const QList<std::pair<Enumeration, QString>>& members, const QJsonValue& value)
{
    QStringList texts;
    for (const auto& [member, text] : members) {
        if (value == text)
            return member;
        texts.append(text);
    }
    const QString supported = texts.join(QStringLiteral(", "));
    if (value.isNull() || value.isUndefined()) {
        throw UnreadableReplyFailure(
            QStringLiteral("A value must be provided. Supported values: ") + supported);
    }
    throw UnreadableReplyFailure(QStringLiteral("`%1` is not one of the supported values: %2")
            .arg(value.toVariant().toString(), supported));
}
