/*
 * Joins two subscriptions for one interlocutor: the contact decides whether a call can be started,
 * and the running calls give the state. Watching another interlocutor replaces both.
 */
#include "feature/calls/presentation/conversation_call_cubit.h"

#include "core/di/service_container.h"
#include "feature/contacts/domain/contact_directory.h"

ConversationCallCubit::ConversationCallCubit(QObject* parent)
    : StateHolder(ConversationCall::noCall, parent)
{
}

void ConversationCallCubit::watchConversationCall(const Interlocutor& interlocutor)
{
    m_contact = services().resolve<ContactDirectory>()->followContact(
        interlocutor, [this, interlocutor](const ContactDirectory::KnownContact& contact) {
            m_canBeCalled = interlocutor.isConference()
                || (contact && contact->kind == ContactKind::user && !contact->isBot);
            // m_canBeCalled isn't in the held state, so its change has to be announced here.
            Q_EMIT stateChanged();
        });
    const auto calls = services().resolve<ConversationCalls>();
    m_calls = calls->running.subscribe(
        [this, interlocutor, calls](const auto&) { emit(calls->with(interlocutor)); });
}
