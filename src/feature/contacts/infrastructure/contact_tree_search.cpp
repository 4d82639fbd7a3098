/*
 * Searches the contact tree for a text and searches again when the directory's book changes.
 * `follow` puts the text, the listener and the book subscription in a `FollowedSearch`, whose
 * `find` runs `findContacts` in the background. A result reaches the listener only if no newer
 * search has begun meanwhile.
 */
#include "feature/contacts/infrastructure/contact_tree_search.h"

#include "core/async/background.h"
#include "core/async/newest_request.h"
#include "feature/contacts/domain/contact_tree.h"

static QList<FoundContact> findContacts(
    const std::shared_ptr<const ContactBook>& book, const QString& text)
{
    QList<FoundContact> found;
    QSet<Interlocutor> known;
    for (const ContactTreeRow& row : ContactTree(book).rows({.searchText = text})) {
        // A person can have rows in several groups; the first row gives the name.
        if (row.place.isGroup() || known.contains(row.interlocutor))
            continue;
        known.insert(row.interlocutor);
        found.append({row.interlocutor, row.name});
    }
    return found;
}

namespace {

struct FollowedSearch : KeptAlive {
    QString text;
    std::function<void(const QList<FoundContact>&)> listener;
    NewestRequest searches;
    Subscription bookChanges;

    Task<> find(std::shared_ptr<const ContactBook> book)
    {
        const auto isNewest = searches.begin();
        const auto found
            = co_await runInBackground([book, text = text] { return findContacts(book, text); });
        if (isNewest())
            listener(found);
    }
};

} // namespace

Subscription ContactTreeSearch::follow(
    const QString& text, std::function<void(const QList<FoundContact>&)> listener)
{
    const auto search = std::make_shared<FollowedSearch>();
    search->text = text;
    search->listener = std::move(listener);
    // The handler holds a raw pointer, as a shared one, kept in the search's own member, would be
    // a cycle.
    search->bookChanges = m_directory->book.subscribe(
        [raw = search.get()](const auto& book) { std::ignore = raw->find(book); });
    // The deleter's copy of `search` keeps it alive until the subscription ends.
    return Subscription(std::shared_ptr<void>(search.get(), [search](void*) {
        search->searches.drop();
        search->bookChanges = {};
    }));
}
