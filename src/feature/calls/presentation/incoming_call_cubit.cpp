/*
 * Turns the stream of shown calls and the active meeting into the state of the dialog. show()
 * fills in what the call itself tells, and for a conference it then subscribes to the members,
 * whose numbers replace the empty list of callers.
 */
#include "feature/calls/presentation/incoming_call_cubit.h"

#include "core/di/service_container.h"
#include "feature/conversations/domain/conference_info.h"

IncomingCallCubit::IncomingCallCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_calls(services().resolve<IncomingCalls>())
{
    m_shown = m_calls->shown.subscribe([this](const auto& call) { show(call); });
    m_activeMeeting = services().resolve<MeetingService>()->activeMeeting.subscribe(
        [this](const std::optional<ActiveMeeting>& active) {
            change([&](IncomingCallState& next) { next.isInOtherCall = active.has_value(); });
        });
}

// The dialog is shown at once. A group's members are loaded afterwards.
void IncomingCallCubit::show(const std::optional<IncomingCall>& call)
{
    if (!call) {
        // Ends the loading of members, which could otherwise still change the callers of a closed
        // dialog.
        m_members = {};
        // The content stays while the dialog fades out.
        change([](IncomingCallState& next) { next.isShown = false; });
        return;
    }
    const Interlocutor& interlocutor = call->meeting.interlocutor;
    // Must be read before the change below sets isShown.
    const bool isNew = !state().isShown;
    change([&](IncomingCallState& next) {
        next.isShown = true;
        next.interlocutor = interlocutor;
        // Later updates of a shown call, such as joining or failing, leave the callers that have
        // been loaded.
        if (isNew)
            next.callers
                = interlocutor.isConference() ? QStringList() : QStringList{interlocutor.id};
        next.isJoining = call->state == CallState::joining;
        next.hasFailed = call->state == CallState::joinFailed || call->state == CallState::missed;
    });
    // One person needs no loading, and for a shown conference the subscription already runs.
    if (!isNew || !interlocutor.isConference())
        return;
    m_members = services()
                    .resolve<ConferenceInfoLocalRepository>()
                    ->watchConferenceInfo(interlocutor.id)
                    .subscribe([this](const std::optional<ConferenceInfo>& info) {
                        // Without any info the list becomes empty.
                        QStringList callers;
                        for (const ConferenceMember& member :
                            info ? info->members : QList<ConferenceMember>())
                            callers.append(QString::number(member.userId));
                        change([&](IncomingCallState& next) { next.callers = callers; });
                    });
}
