#pragma once

#include "core/di/service_container.h"
#include "feature/calls/domain/meeting_service.h"

// Follows who is in the call that the user is in, whichever that is. Without one there is nobody.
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
