#pragma once

#include "feature/calls/domain/known_meetings.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/stranger_names.h"

// Loads the names of callers who aren't contacts.
class CallerNames {
public:
    CallerNames(std::shared_ptr<KnownMeetings> meetings, std::shared_ptr<ContactDirectory> contacts,
        std::shared_ptr<StrangerNames> strangers);

private:
    void update();

    std::shared_ptr<KnownMeetings> m_meetings;
    std::shared_ptr<ContactDirectory> m_contacts;
    std::shared_ptr<StrangerNames> m_strangers;
    Subscription m_meetingChanges;
    Subscription m_contactChanges;
};
