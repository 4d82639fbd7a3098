#pragma once

#include "core/di/service_container.h"
#include "feature/calls/domain/meeting_service.h"

// Passes the participants of the active call to `listener`, or an empty value without a call.
class ActiveRoom {
public:
    explicit ActiveRoom(const std::function<void(const CallPeople&)>& listener)
        : m_activeMeeting(services().resolve<MeetingService>()->activeMeeting.subscribe(
              [this, listener](const std::optional<ActiveMeeting>& active) {
                  m_people = {};
                  if (active)
                      m_people = active->room->people.subscribe(listener);
                  else
                      listener({});
              }))
    {
    }

private:
    Subscription m_people;
    Subscription m_activeMeeting;
};
