#include "feature/calls/presentation/incoming_call_cubit.h"

#include "core/api/settled.h"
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

// The dialog shows at once; who is in the group follows.
void IncomingCallCubit::show(const std::optional<KnownMeeting>& call)
{
    m_members = {};
    if (!call) {
        // What it says stays while it fades.
        change([](IncomingCallState& next) { next.isShown = false; });
        return;
    }
    const Interlocutor& interlocutor = call->interlocutor;
    emit({.isShown = true,
        .interlocutor = interlocutor,
        .callers = interlocutor.isConference() ? QStringList() : QStringList{interlocutor.id},
        .isInOtherCall = state().isInOtherCall});
    if (!interlocutor.isConference())
        return;
    m_members = services()
                    .resolve<ConferenceInfoLocalRepository>()
                    ->watchConferenceInfo(interlocutor.id)
                    .subscribe([this](const std::optional<ConferenceInfo>& info) {
                        QStringList callers;
                        for (const ConferenceMember& member :
                            info ? info->members : QList<ConferenceMember>())
                            callers.append(QString::number(member.userId));
                        change([&](IncomingCallState& next) { next.callers = callers; });
                    });
}

void IncomingCallCubit::acceptIncomingCall()
{
    if (state().isJoining)
        return;
    change([](IncomingCallState& next) {
        next.isJoining = true;
        next.hasFailed = false;
    });
    const std::optional<KnownMeeting> called = m_calls->shown.value();
    deliver(settled(m_calls->join()), this, [this, called](const ApiResult<>& result) {
        if (m_calls->shown.value() != called)
            return; // the next one, or none
        change([&](IncomingCallState& next) {
            next.isJoining = false;
            next.hasFailed = !result && !result.error().as<MeetingGivenUp>();
        });
    });
}
