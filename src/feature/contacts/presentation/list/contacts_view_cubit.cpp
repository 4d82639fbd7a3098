/*
 * Shows the contact list as a searchable tree and lets the user tick people to start a chat or a
 * group conversation. A loaded contact book is turned into a tree in the background, and `show`
 * combines that tree with `m_view` into the rows and the state. `m_view` holds the search text,
 * the collapsed groups, the ticks and the excluded people, so a change of it must be followed by
 * `show` or `showSoon`. Ticks can be changed only in choosing mode, and they are locked while a
 * group is being created.
 */
#include "feature/contacts/presentation/list/contacts_view_cubit.h"

#include "core/api/settled.h"
#include "core/async/background.h"
#include "core/di/service_container.h"
#include "core/ui/pages/user_attention.h"
#include "feature/conversations/domain/conference_info.h"

using namespace std::chrono_literals;

ContactsViewCubit::ContactsViewCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_directory(services().resolve<ContactDirectory>())
    , m_clock(services().resolve<Clock>())
{
    m_book = m_directory->book.subscribe([this](const auto& book) {
        // A book without a list is skipped, so the view keeps loading until there is a real list
        // to show.
        if (book->list)
            buildTree(book);
    });
    m_members = services().resolve<ConferenceInfoLocalRepository>()->watchMemberCounts().subscribe(
        [this](const QHash<QString, int>& counts) {
            m_memberCounts = counts;
            showSoon();
        });
    m_open = services().resolve<OpenInterlocutorHolder>()->chatOrProfile.subscribe(
        [this](const std::optional<Interlocutor>& open) {
            change([&](auto& next) { next.openId = open ? open->id : QString(); });
        });
}

void ContactsViewCubit::buildTree(const std::shared_ptr<const ContactBook>& book)
{
    // The background function shares ownership of the constant book, which stays alive even if the
    // directory moves on to a newer one.
    auto tree = runInBackground(
        [book] { return std::shared_ptr<const ContactTree>(std::make_shared<ContactTree>(book)); });
    deliver(std::move(tree), this,
        [this, isNewest = m_trees.begin()](std::shared_ptr<const ContactTree> built) {
            // Builds can finish out of order. If a second book arrives during the first build, the
            // first tree is dropped, even when it is finished last.
            if (!isNewest())
                return;
            m_tree = std::move(built);
            show();
        });
}

void ContactsViewCubit::showSoon()
{
    // Several changes in a row lead to one update: the first queues `show`, and the others find
    // the flag set. Three quick ticks rebuild the rows once.
    if (!std::exchange(m_isShowing, true))
        QMetaObject::invokeMethod(this, &ContactsViewCubit::show, Qt::QueuedConnection);
}

void ContactsViewCubit::show()
{
    // Cleared before the early return, as otherwise a call made before the first tree is built
    // would block all later queued updates.
    m_isShowing = false;
    if (!m_tree)
        return;
    // A new tree or new exclusions can make ticked people unavailable. They are dropped before the
    // rows are built, so the ticks shown agree with `chosenCount`.
    if (state().isChoosing)
        m_view.ticked = m_tree->stillTickable(m_view);
    std::vector<ContactRow> rows;
    int maxDepth = 0;
    std::vector<ContactTreeRow> shown = m_tree->rows(m_view);
    rows.reserve(shown.size());
    for (ContactTreeRow& row : shown) {
        maxDepth = std::max(maxDepth, row.depth);
        // `value` gives 0 for a conversation whose members haven't been counted. The change of
        // counts calls `showSoon`, which fills it in later.
        if (row.interlocutor.isConference())
            row.count = m_memberCounts.value(row.interlocutor.id);
        // The row is moved away here, so anything that reads or changes it has to come before
        // this.
        rows.push_back({std::move(row)});
    }
    m_rows.setItems(std::move(rows));
    change([&](auto& next) {
        next.isLoading = false;
        next.isSearching = !m_view.searchText.isEmpty();
        next.chosenCount = int(m_view.ticked.size());
        next.maxDepth = maxDepth;
    });
}

void ContactsViewCubit::addSearchText(const QString& text)
{
    // Each keystroke replaces the waiting search. Typing "a" and then "an" within 200 ms searches
    // for "an" alone.
    m_search = m_clock->after(200ms, [this, text] { searchContacts(text); });
}

void ContactsViewCubit::searchContacts(const QString& text)
{
    m_search = {};
    // `exchange` stores the new text and returns the old one, so an unchanged text causes neither
    // an update nor a signal.
    if (std::exchange(m_view.searchText, text) == text)
        return;
    // Updates at once instead of using `showSoon`, so that handlers of `searched` get the new rows
    // from `firstHit`.
    show();
    Q_EMIT searched();
}

static bool isHit(const ContactTreeRow& row)
{
    return !row.place.isGroup();
}

int ContactsViewCubit::firstHit() const
{
    const auto& rows = m_rows.items();
    const auto hit = std::ranges::find_if(rows, isHit, &ContactRow::row);
    // The result is an index into the visible rows, with group headings counted: a heading
    // followed by a match gives 1. It is -1 without a search text or a match.
    return m_view.searchText.isEmpty() || hit == rows.end() ? -1 : int(hit - rows.begin());
}

// Also finds contacts in collapsed groups.
std::optional<ContactTreeRow> ContactsViewCubit::firstFound() const
{
    if (!m_tree || m_view.searchText.isEmpty())
        return {};
    // The groups are expanded in a copy, so looking for a match doesn't change what the user sees.
    ContactTreeView whole = m_view;
    whole.collapsedGroups.clear();
    const std::vector<ContactTreeRow> rows = m_tree->rows(whole);
    const auto hit = std::ranges::find_if(rows, isHit);
    return hit == rows.end() ? std::nullopt : std::optional(*hit);
}

void ContactsViewCubit::openFirstHit()
{
    if (const auto hit = firstFound())
        Q_EMIT chatOpened(hit->interlocutor);
}

QString ContactsViewCubit::firstHitName() const
{
    const auto hit = firstFound();
    return hit ? hit->name : QString();
}

void ContactsViewCubit::toggleContactGroupExpanded(const ContactTreePlace& place)
{
    // `remove` returns false if the group wasn't collapsed, and in that case it is collapsed now.
    if (!m_view.collapsedGroups.remove(place.groupId))
        m_view.collapsedGroups.insert(place.groupId);
    showSoon();
}

void ContactsViewCubit::toggleContactNodeSelection(const ContactTreePlace& place, bool isTicked)
{
    if (!state().isChoosing || state().isCreating || !m_tree)
        return;
    // A place can stand for a whole group, so this may be several people. Ticking adds them to the
    // set: with 1 and 2 ticked, a group of 2 and 3 gives 1, 2 and 3.
    const QSet<QString> numbers = m_tree->tickable(place, m_view);
    if (isTicked)
        m_view.ticked.unite(numbers);
    else
        m_view.ticked.subtract(numbers);
    showSoon();
}

void ContactsViewCubit::toggleGroupChatSelection()
{
    if (state().isCreating)
        return;
    if (state().isChoosing)
        return endSelection();
    if (!m_tree)
        return;
    change([](auto& next) { next.isChoosing = true; });
    // Presences matter only while choosing, so `endSelection` drops this subscription. The changed
    // id is ignored, because the whole set is worked out again.
    m_presences
        = m_directory->changedPresences.subscribe([this](const QString&) { excludeUnreachable(); });
    // Sets the first exclusions right away, without waiting for a presence to change.
    excludeUnreachable();
}

// Strangers can't be added to a group. People without a known presence can be tried.
void ContactsViewCubit::excludeUnreachable()
{
    const QSet<QString> unreachable = m_directory->unreachablePeople();
    // Many presence changes leave the set as it was, and comparing it with the old one avoids
    // rebuilding the rows for them.
    if (std::exchange(m_view.excluded, unreachable) != unreachable)
        showSoon();
}

void ContactsViewCubit::endSelection()
{
    m_presences = {};
    m_view.ticked.clear();
    m_view.excluded.clear();
    change([](auto& next) { next.isChoosing = false; });
    showSoon();
}

void ContactsViewCubit::clearGroupChatSelection()
{
    if (state().isCreating)
        return;
    m_view.ticked.clear();
    showSoon();
}

void ContactsViewCubit::confirmGroupChatSelection()
{
    // A copy is needed, because `endSelection` empties the set before the chat with the chosen
    // person is opened.
    const QStringList chosen = m_view.ticked.values();
    if (!state().isChoosing || state().isCreating || chosen.isEmpty())
        return;
    searchContacts({});
    Q_EMIT searchCleared();
    // One person opens an ordinary chat, while two or more need a new group. In that case choosing
    // mode lasts until the group has been created.
    if (chosen.size() > 1)
        return createGroup(chosen);
    endSelection();
    Q_EMIT chatOpened({chosen.first(), InterlocutorType::user});
}

void ContactsViewCubit::createGroup(const QStringList& chosen)
{
    QList<quint32> members;
    for (const QString& number : chosen)
        members.append(number.toUInt());
    change([](auto& next) { next.isCreating = true; });
    // `UserAttention` is created with the request and asked when the result arrives, so it covers
    // the time in between.
    deliver(settled(services().build<CreateGroupConversationUseCase>()(members),
                "Failed to create a group conversation"),
        this, [this, user = std::make_shared<UserAttention>()](const ApiResult<QString>& id) {
            // Cleared for failures too, since `confirmGroupChatSelection` would otherwise refuse
            // another attempt.
            change([](auto& next) { next.isCreating = false; });
            if (!id) {
                Q_EMIT groupCreationFailed(); // the selection is kept for another attempt
                return;
            }
            endSelection();
            // A user who has turned to something else isn't pulled into the new chat and is told
            // only that the group is listed.
            if (user->isElsewhere())
                Q_EMIT groupListed();
            else
                Q_EMIT chatOpened({*id, InterlocutorType::conference});
        });
}
