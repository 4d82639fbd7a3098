#pragma once

#include "core/api/api_result.h"
#include "core/api/when_offline.h"
#include "core/async/task.h"

// Admits the user to a call's media room.
struct MeetingTokenDto {
    QString token;
};

// The service that creates meetings and admits users to them.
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

// Returns the ID of the meeting that the token is for; empty if the token can't be read.
QString meetingIdFromToken(const QString& token);
