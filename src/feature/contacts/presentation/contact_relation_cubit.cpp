/*
 * Merges the contact book and the pending invitations into one state about a person or group
 * conversation, and runs the user's actions on it. `setInterlocutor` has to come first, because
 * the actions work on the interlocutor it stores and on the invitation its subscription finds. The
 * actions themselves write just the progress flags. The relation, the favourite mark and the
 * invitation change when the book or the list of invitations reports something new.
 */
#include "feature/contacts/presentation/contact_relation_cubit.h"

#include "core/api/settled.h"
#include "core/async/race.h"
#include "core/di/service_container.h"

#include <algorithm>

using namespace std::chrono_literals;

ContactRelationCubit::ContactRelationCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_directory(services().resolve<ContactDirectory>())
    , m_invitations(services().resolve<ContactInvitations>())
{
}

void ContactRelationCubit::setInterlocutor(const Interlocutor& interlocutor)
{
    m_interlocutor = interlocutor;
    // Clears everything known about the previous interlocutor. This comes before the
    // subscriptions, since a later reset would wipe out values they had already delivered.
    emit({});
    m_book = m_directory->book.subscribe([this](const std::shared_ptr<const ContactBook>& book) {
        // Without a loaded list, a missing contact would look like a stranger, so the relation
        // stays null.
        if (!book->list)
            return;
        const Contact* contact = book->find(m_interlocutor);
        change([&](auto& next) {
            next.relation = relationTo(contact);
            next.isFavourite = contact
                && std::ranges::find(contact->groupIds, favouritesGroupId)
                    != contact->groupIds.end();
            next.profession = contact
                ? contact->text(ContactAttributeKind::profession).value_or(QString()).trimmed()
                : QString();
        });
    });
    m_pending = m_invitations->pending.subscribe([this](const QList<ContactInvitation>& pending) {
        // The default is an exact match on the sender. No match clears the invitation, for example
        // after it was answered.
        const auto found = std::ranges::find(pending, m_interlocutor, &ContactInvitation::sender);
        change([&](auto& next) {
            next.invitation = found == pending.end() ? std::nullopt : std::optional(*found);
        });
    });
}

// The pause keeps the progress indicator visible for a moment.
static Task<ApiResult<>> addAfterPause(
    std::shared_ptr<Clock> clock, std::shared_ptr<ContactEdits> edits, QString number)
{
    co_await waitFor(clock, 1s);
    co_return co_await edits->addContact(number);
}

void ContactRelationCubit::addUserToContacts()
{
    // A second click is ignored during the pause as well as during the request, because the flag
    // is set before either begins.
    if (state().isAdding)
        return;
    change([](auto& next) { next.isAdding = true; });
    // The task gets its own copy of the id, so switching to another interlocutor during the pause
    // doesn't change who is added.
    auto addition = addAfterPause(
        services().resolve<Clock>(), services().resolve<ContactEdits>(), m_interlocutor.id);
    deliver(settled(std::move(addition), "Failed to add contact"), this,
        [this](const ApiResult<>& result) {
            change([](auto& next) { next.isAdding = false; });
            if (!result)
                Q_EMIT additionFailed();
        });
}

void ContactRelationCubit::approveInvitation()
{
    if (state().isApproving || !state().invitation)
        return;
    change([](auto& next) { next.isApproving = true; });
    deliver(settled(m_invitations->acceptContactInvitation(*state().invitation),
                "Failed to accept an invitation"),
        this, [this](const ApiResult<>& result) {
            change([](auto& next) { next.isApproving = false; });
            // A failure is reported only while an invitation is still pending. If it has
            // disappeared in the meantime, there is nothing left to approve.
            if (!result && state().invitation)
                Q_EMIT approvalFailed();
        });
}

void ContactRelationCubit::setFavourite(bool isFavourite)
{
    // The result is dropped, so QML gets no failure signal here. `isFavourite` isn't changed in
    // advance either: it follows the contact book.
    std::ignore = settled(
        services().resolve<ContactEdits>()->setContactFavourite(m_interlocutor, isFavourite),
        isFavourite ? "Failed to mark contact as favorite"
                    : "Failed to unmark contact as favorite");
}

void ContactRelationCubit::removeFromContacts()
{
    deliver(settled(services().resolve<ContactEdits>()->removeContact(m_interlocutor),
                "Failed to remove contact"),
        this, [this](const ApiResult<>& result) {
            if (!result)
                Q_EMIT removalFailed();
        });
}
