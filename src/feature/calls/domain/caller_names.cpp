#include "feature/calls/domain/caller_names.h"

CallerNames::CallerNames(std::shared_ptr<KnownMeetings> meetings,
    std::shared_ptr<ContactDirectory> contacts, std::shared_ptr<StrangerNames> strangers)
    : m_meetings(std::move(meetings))
    , m_contacts(std::move(contacts))
    , m_strangers(std::move(strangers))
    , m_meetingChanges(m_meetings->all.subscribe([this](const auto&) { update(); }))
    , m_contactChanges(m_contacts->book.subscribe([this](const auto&) { update(); }))
{
}

void CallerNames::update()
{
    if (!m_contacts->book.value()->list)
        return; // until the contacts are loaded, they would count as unknown
    std::vector<qint64> unknown;
    for (const KnownMeeting& meeting : m_meetings->all.value()) {
        const auto caller = m_contacts->find(meeting.interlocutor);
        if (!meeting.interlocutor.isConference() && (!caller || caller->isFormer))
            unknown.push_back(meeting.interlocutor.id.toLongLong());
    }
    if (!unknown.empty())
        std::ignore = m_strangers->add(unknown);
}
