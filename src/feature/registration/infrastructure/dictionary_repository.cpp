#include "feature/registration/domain/industry.h"

#include <QJsonDocument>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

// Returns the member names of each object in the order of the JSON text, because QJsonObject sorts
// them. The keys are the paths of the objects, such as "/result/profiles".
static QHash<QString, QStringList> memberOrders(const QString& json)
{
    static const QRegularExpression tokens(uR"(("(?:[^"\\]|\\.)*+")(\s*:)?|[{}])"_s);
    QHash<QString, QStringList> orders;
    QStringList path;
    QString member;
    for (const auto& token : tokens.globalMatch(json)) {
        if (token.hasCaptured(2)) {
            const auto name = QJsonDocument::fromJson('[' + token.captured(1).toUtf8() + ']');
            member = name[0].toString();
            orders[path.join(u'/')].append(member);
        } else if (token.captured() == u"{") {
            path.append(member);
        } else if (token.captured() == u"}") {
            path.removeLast();
        }
    }
    return orders;
}

static ApiResult<QList<IndustryOption>> toIndustryOptions(const QByteArray& body)
{
    try {
        const JsonFields result(JsonFields(decodeJsonObject(body)).object(u"result"_s));
        const JsonFields profiles(result.object(u"profiles"_s));
        const auto orders = memberOrders(QString::fromUtf8(body));
        const QString profilesPath = u"/result/profiles"_s;
        QList<IndustryOption> industries;
        for (const QString& id : orders.value(profilesPath)) {
            const JsonFields profile(profiles.object(id));
            const JsonFields names(profile.object(u"industries"_s));
            IndustryOption industry{.id = id, .name = profile.text(u"profileName"_s)};
            for (const QString& subId : orders.value(profilesPath + u'/' + id + u"/industries"_s))
                industry.subIndustries.append({.id = subId, .name = names.text(subId)});
            industries.append(industry);
        }
        return industries;
    } catch (const UnreadableReplyFailure& failure) {
        return failure;
    }
}

Task<ApiResult<QList<IndustryOption>>> DictionaryRepository::fetchCompanyProfiles()
{
    const ApiResult<HttpReply> reply
        = co_await m_http.send({.method = "GET", .path = {u"companyProfiles"_s}});
    if (!reply)
        co_return reply.error();
    const QByteArray body = reply->body;
    co_return co_await m_http.json->run(body.size(), [=] { return toIndustryOptions(body); });
}
