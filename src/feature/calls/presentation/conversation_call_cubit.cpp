#include "feature/calls/presentation/conversation_call_cubit.h"

#include "core/di/service_container.h"
#include "feature/contacts/domain/contact_directory.h"

ConversationCallCubit::ConversationCallCubit(QObject* parent)
    : StateHolder(ConversationCall::noCall, parent)
    , m_known(services().resolve<KnownMeetings>())
    , m_meetings(services().resolve<MeetingService>())
{
}

void ConversationCallCubit::watchConversationCall(const Interlocutor& interlocutor)
{
    m_interlocutor = interlocutor;
    m_contact = services().resolve<ContactDirectory>()->followContact(
        interlocutor, [this](const ContactDirectory::KnownContact& contact) {
            m_canBeCalled = m_interlocutor.isConference()
                || (contact && contact->kind == ContactKind::user && !contact->isBot);
            Q_EMIT stateChanged();
        });
    m_knownMeetings = m_known->all.subscribe([this](const auto&) { update(); });
    m_activeMeeting = m_meetings->activeMeeting.subscribe([this](const auto&) { update(); });
}

void ConversationCallCubit::update()
{
    const auto& active = m_meetings->activeMeeting.value();
    const auto known = m_known->newestWith(m_interlocutor);
    if (active && active->meeting.interlocutor == m_interlocutor)
        emit(ConversationCall::inThisCall);
    else if (known)
        emit(
            known->isOutgoing ? ConversationCall::ownCallPending : ConversationCall::callAvailable);
    else
        emit(ConversationCall::noCall);
}
