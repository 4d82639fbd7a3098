/*
 * Connects the contact invitations to QML in three ways: as a list with a count, as a signal for
 * newly arrived ones, and as an item that sends the user's answer. The list and the items both
 * follow `pending`, so an answer doesn't edit the list directly. An item needs `start` before an
 * answer, since that stores the invitation to be answered.
 */
#include "feature/contacts/presentation/invitations/invitation_cubits.h"

#include "core/api/settled.h"
#include "core/async/race.h"
#include "core/di/service_container.h"

using namespace std::chrono_literals;

InvitationsListCubit::InvitationsListCubit(QObject* parent)
    : StateHolder(0, parent)
{
    const auto invitations = services().resolve<ContactInvitations>();
    m_pending = invitations->pending.subscribe([this](const QList<ContactInvitation>& pending) {
        // The rows are replaced before the count is emitted, so a handler of the count finds
        // matching rows.
        m_rows.setItems({pending.begin(), pending.end()});
        emit(int(pending.size()));
    });
}

void NewInvitationsCubit::start()
{
    const auto invitations = services().resolve<ContactInvitations>();
    // The emitted value is ignored and serves as a wake-up. The invitations themselves come from
    // `takeArrived`.
    m_arrived = invitations->arrived.subscribe([this, invitations](const auto&) {
        for (const ContactInvitation& invitation : invitations->takeArrived())
            Q_EMIT arrived(invitation);
    });
}

InvitationItemCubit::InvitationItemCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_invitations(services().resolve<ContactInvitations>())
{
}

void InvitationItemCubit::start(const ContactInvitation& invitation)
{
    // Stored before subscribing, because the callback compares the pending list with it.
    m_invitation = invitation;
    m_pending = m_invitations->pending.subscribe([this](const QList<ContactInvitation>& pending) {
        // This holds for each later list without the invitation too, so `answered` can be emitted
        // more than once.
        if (!pending.contains(m_invitation))
            Q_EMIT answered();
    });
}

// The pause keeps the progress indicator visible for a moment.
static Task<ApiResult<>> answerAfterPause(
    std::shared_ptr<Clock> clock, std::function<Task<ApiResult<>>()> answer)
{
    co_await waitFor(clock, 1s);
    co_return co_await answer();
}

void InvitationItemCubit::approve()
{
    sendAnswer(&ContactInvitations::acceptContactInvitation, &InvitationItemState::isApproving);
}

void InvitationItemCubit::reject()
{
    sendAnswer(&ContactInvitations::rejectContactInvitation, &InvitationItemState::isDeleting);
}

void InvitationItemCubit::sendAnswer(Answer answer, bool InvitationItemState::* progress)
{
    // Either answer blocks both, so an invitation can't be approved and rejected at the same time.
    if (state().isApproving || state().isDeleting)
        return;
    // Starting from a fresh state also removes the error of an earlier attempt.
    InvitationItemState next;
    next.*progress = true;
    emit(next);
    // The lambda copies the invitation, so a call of `start` during the pause doesn't redirect the
    // answer.
    auto call = answerAfterPause(services().resolve<Clock>(),
        [answer, invitations = m_invitations, invitation = m_invitation] {
            return std::invoke(answer, *invitations, invitation);
        });
    // A success removes the invitation from `pending`, which emits `answered`.
    deliver(settled(std::move(call), "Failed to answer an invitation"), this,
        [this](const ApiResult<>& result) {
            // After a success the progress flag stays set, which keeps further answers blocked. A
            // failure clears it and allows another attempt.
            if (!result)
                emit({.error = result.error()});
        });
}
