/*
 * Sends the requests about the user's own account, each through the HTTP client for its service,
 * and converts the replies. The path segment in m_user names the user where the path needs it.
 */
#include "feature/profile/domain/own_account_repository.h"

using namespace Qt::StringLiterals;

// If there are several channels of one type, the first one is used.
static UserChannels parseChannels(const QJsonObject& result)
{
    QHash<QString, QString> addresses;
    for (const QJsonValue channel : JsonFields(result).array(u"channels"_s)) {
        const JsonFields fields(channel.toObject());
        const QString type = fields.text(u"type"_s);
        // Without this check a later channel would replace the first: of two "mobile" entries, the
        // second would win.
        if (!addresses.contains(type))
            addresses[type] = fields.text(u"id"_s);
    }
    // A type that wasn't in the reply gives an empty string.
    return {addresses[u"mobile"_s], addresses[u"registrationPhoneNumber"_s], addresses[u"email"_s]};
}

Task<ApiResult<UserChannels>> OwnAccountRepository::fetchUserChannels()
{
    return m_accounts.send({.method = "GET", .path = {u"userChannels"_s, m_user}}, parseChannels);
}

Task<ApiResult<>> OwnAccountRepository::updateOwnProfile(OwnProfileUpdate update)
{
    return m_directory.send(
        {.method = "PUT", .path = {u"persons"_s, m_user}, .body = update.toJson()}, ignoreResult);
}

Task<ApiResult<QStringList>> OwnAccountRepository::fetchOwnGroupNames()
{
    return m_organizations.send(
        {.method = "GET", .path = {u"v1"_s, u"user"_s, u"group"_s}}, [](const QJsonObject& result) {
            // The names keep the order of the reply.
            return QVariant(JsonFields(result).array(u"parentGroupNames"_s).toVariantList())
                .toStringList();
        });
}
