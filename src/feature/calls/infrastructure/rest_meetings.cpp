#include "feature/calls/infrastructure/rest_meetings.h"

using namespace Qt::StringLiterals;

// Some versions of the service wrap the reply in another `result` object.
static MeetingTokenDto readToken(const QJsonObject& result)
{
    const QJsonValue inner = result[u"result"];
    const JsonFields answer(inner.isObject() ? inner.toObject() : result);
    answer.integer(u"status"_s);
    return {answer.text(u"token"_s)};
}

Task<ApiResult<MeetingTokenDto>> RestMeetings::post(
    const QStringList& path, WhenOffline whenOffline) const
{
    return m_http.send({.method = "POST", .path = path, .whenOffline = whenOffline}, readToken);
}

Task<ApiResult<MeetingTokenDto>> RestMeetings::startConferenceMeetingRequest(QString conferenceId)
{
    return post({u"meeting"_s, u"start"_s, u"conference"_s, conferenceId});
}

Task<ApiResult<MeetingTokenDto>> RestMeetings::startPersonalMeetingRequest(QString number)
{
    return post({u"meeting"_s, u"start"_s, u"personal"_s, number});
}

Task<ApiResult<MeetingTokenDto>> RestMeetings::joinMeetingRequest(
    QString meetingId, WhenOffline whenOffline)
{
    return post({u"meeting"_s, meetingId, u"join"_s}, whenOffline);
}
