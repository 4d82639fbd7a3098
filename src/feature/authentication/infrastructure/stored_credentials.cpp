#include "feature/authentication/infrastructure/stored_credentials.h"

#include "core/api/json_fields.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

static const QString identityKind = u"qvNumber"_s;
static const QList<std::pair<SignInIdentityType, QString>> identityTypes{
    {SignInIdentityType::numerical, u"numerical"_s},
    {SignInIdentityType::alphanumerical, u"alphanumerical"_s},
};

QString storedCredentialsToJson(const SignInCredentials& credentials)
{
    const auto& [type, text] = credentials.identity;
    const QString typeName = identityTypes.at(static_cast<int>(type)).second;
    const QJsonObject value{{u"type"_s, typeName}, {u"id"_s, text}};
    const QJsonObject identity{{u"id"_s, value}, {u"type"_s, identityKind}};
    const QJsonObject json{{u"id"_s, identity}, {u"password"_s, credentials.password}};
    return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
}

std::optional<SignInCredentials> storedCredentialsFromJson(const QString& text)
{
    try {
        const JsonFields stored(decodeJsonObject(text.toUtf8()));
        const JsonFields identity(stored.object(u"id"_s));
        if (identity.text(u"type"_s) != identityKind)
            return std::nullopt;
        const QJsonObject value = identity.object(u"id"_s);
        return SignInCredentials{
            .identity = {decodeEnumValue(identityTypes, value.value(u"type"_s)),
                JsonFields(value).text(u"id"_s)},
            .password = stored.text(u"password"_s)};
    } catch (const UnreadableReplyFailure&) {
        return std::nullopt;
    }
}
