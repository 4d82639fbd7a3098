#pragma once

#include "core/api/api_result.h"
#include "core/api/when_offline.h"
#include "core/async/task.h"

// Admits one to a call's media room.
struct MeetingTokenDto {
    QString token;
};

// The service that opens meetings and lets people in.
class MeetingApiClient {
public:
    virtual ~MeetingApiClient() = default;

    virtual Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString conferenceId)
        = 0;
    virtual Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString number) = 0;
    virtual Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString meetingId, WhenOffline whenOffline = WhenOffline::fails)
        = 0;
};

// The meeting that a token is for; empty when it can't be read.
QString meetingIdFromToken(const QString& token);
