#pragma once

#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/infrastructure/media_call_rooms.h"
#include "local_backend.h"

// Admits the user `number` to all rooms of the local back end.
class CallerAtBackend : public MeetingApiClient {
public:
    CallerAtBackend(LocalBackend& backend, int number)
        : m_backend(backend)
        , m_number(number)
    {
    }

    // Returns the MeetingService of the user `number`.
    static std::shared_ptr<MeetingService> meetings(
        LocalBackend& backend, int number, std::shared_ptr<Clock> clock)
    {
        return std::make_shared<MeetingService>(std::make_shared<KnownMeetings>(clock),
            std::make_shared<CallerAtBackend>(backend, number), rooms(backend), std::move(clock));
    }

    static std::shared_ptr<CallRooms> rooms(const LocalBackend& backend)
    {
        return std::make_shared<MediaCallRooms>(
            QStringLiteral("ws://%1/calls").arg(backend.address()));
    }

    Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString id) override
    {
        co_return MeetingTokenDto{m_backend.admissionTo(id, m_number)};
    }
    Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString id) override
    {
        return startConferenceMeetingRequest(id);
    }
    Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString id, WhenOffline /*whenOffline*/) override
    {
        return startConferenceMeetingRequest(id);
    }

private:
    LocalBackend& m_backend;
    int m_number;
};
