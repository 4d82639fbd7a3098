#pragma once

#include "core/api/api_result.h"

#include <QJsonArray>
#include <QJsonObject>

// Reads the members of a JSON object. Throws an UnreadableReplyFailure if a member is missing or
// has another type. Optional members may be missing or null.
class JsonFields {
public:
    explicit JsonFields(QJsonObject object)
        : m_object(std::move(object))
    {
    }

    QString text(const QString& name) const;
    std::optional<QString> optionalText(const QString& name) const;

    // Discards the fractional part.
    qint64 integer(const QString& name) const;
    std::optional<qint64> optionalInteger(const QString& name) const;

    bool boolean(const QString& name) const;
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

// Throws an UnreadableReplyFailure if the text isn't a JSON object.
QJsonObject decodeJsonObject(const QByteArray& text);

// Returns the enumerator for a text. Throws an UnreadableReplyFailure if `members` doesn't contain
// it.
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
