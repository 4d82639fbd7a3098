/*
 * Runs one change of the contact list at a time and translates its outcome into a dialog status.
 * The public actions wrap their edit in a function and pass it to `run`, which shows `Processing`,
 * waits, makes the change and then shows `Successful` or `Error`. An error allows another attempt,
 * but a success is final: neither `run` nor `resetStatus` leaves that status.
 */
#include "feature/contacts/presentation/dialogs/contact_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/async/race.h"
#include "core/di/service_container.h"

using namespace std::chrono_literals;

ContactDialogCubit::ContactDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ContactDialogCubit::addContact(const QString& number)
{
    // The lambda holds copies of its arguments, because it is called after the pause, when the
    // caller's references may be gone.
    run(
        "Failed to add contact",
        [=](ContactEdits& edits) { return edits.addContact(number.trimmed()); }, 400ms, 0ms);
}

void ContactDialogCubit::addConferenceContact(const QString& name, const QString& conferenceId)
{
    run(
        "Failed to add conference contact",
        [=](ContactEdits& edits) { return edits.addConferenceContact(name, conferenceId); }, 0ms,
        0ms);
}

void ContactDialogCubit::renameContact(const Interlocutor& interlocutor, const QString& newName)
{
    run(
        "Failed to rename contact",
        [=](ContactEdits& edits) { return edits.renameContact(interlocutor, newName); }, 400ms,
        0ms);
}

void ContactDialogCubit::removeContact(const QString& number)
{
    run(
        "Failed to remove contact",
        [=](ContactEdits& edits) { return edits.removeContact({number, InterlocutorType::user}); },
        1s, 1s);
}

void ContactDialogCubit::resetStatus()
{
    // Clears just an error. Resetting during a change would let `run` start a second one alongside
    // it.
    if (!state().isBusy() && !state().isDone())
        emit({});
}

// The pauses keep the progress and the success visible for a moment.
static Task<ApiResult<>> runWithPauses(std::shared_ptr<ContactEdits> edits,
    std::shared_ptr<Clock> clock, std::function<Task<ApiResult<>>(ContactEdits&)> makeChange,
    std::chrono::milliseconds before, std::chrono::milliseconds after)
{
    // The coroutine owns `makeChange` as a by-value parameter, so the values captured in it last
    // through the pause and the change.
    co_await waitFor(clock, before);
    const ApiResult<> result = co_await makeChange(*edits);
    // A failure skips the second pause and is shown at once.
    if (result)
        co_await waitFor(clock, after);
    co_return result;
}

void ContactDialogCubit::run(const char* failure, Change makeChange,
    std::chrono::milliseconds before, std::chrono::milliseconds after)
{
    if (state().isBusy() || state().isDone())
        return;
    emit({.status = DialogActionStatus::Processing});
    auto change = runWithPauses(services().resolve<ContactEdits>(), services().resolve<Clock>(),
        std::move(makeChange), before, after);
    deliver(settled(std::move(change), failure), this, [this](const ApiResult<>& result) {
        // The error is examined only when there is no result, as a success holds none.
        emit({.status = result ? DialogActionStatus::Successful : DialogActionStatus::Error,
            .isAlreadyListed = !result && result.error().as<ContactAlreadyInListFailure>()});
    });
}
