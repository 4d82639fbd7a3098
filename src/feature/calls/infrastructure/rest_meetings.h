#pragma once

#include "core/api/api_http_client.h"
#include "feature/calls/domain/meeting_api_client.h"

class RestMeetings : public MeetingApiClient {
public:
    explicit RestMeetings(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString conferenceId) override;
    Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString number) override;
    Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString meetingId, WhenOffline whenOffline) override;

private:
    Task<ApiResult<MeetingTokenDto>> post(
        const QStringList& path, WhenOffline whenOffline = WhenOffline::fails) const;

    ApiHttpClient m_http;
};
