/*
 * Asks one service for a wallet's status and another for its QR code, passing request errors on to
 * the caller.
 */
#include "feature/profile/infrastructure/rest_wallet.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

Task<ApiResult<bool>> RestWallet::isWalletActive(QString number)
{
    const ApiResult<HttpReply> reply
        = co_await m_statuses.send({.method = "GET", .path = {number}});
    if (!reply)
        co_return reply.error();
    // A body that isn't valid JSON or lacks the field means inactive, not an error.
    co_return QJsonDocument::fromJson(reply->body)[u"qvMoneyboxStatus"_s] == u"ACTIVE"_s;
}

Task<ApiResult<QByteArray>> RestWallet::fetchWalletQr(QString number)
{
    // Works on a copy, because replace() changes the string and the template is needed again.
    const QString path = QString(m_codePath).replace(u"{id}"_s, number);
    const ApiResult<HttpReply> reply
        = co_await m_codes.send({.method = "GET", .path = path.split(u'/', Qt::SkipEmptyParts)});
    if (!reply)
        co_return reply.error();
    co_return reply->body;
}
