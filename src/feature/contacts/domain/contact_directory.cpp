/*
 * Keeps the current contacts, presences and avatar versions, and tells listeners about changes to
 * the one key they follow. Each setter stores the new data before it publishes, so a listener that
 * queries the directory gets the new state. The follow methods report the current value first and
 * then subscribe. Contacts are looked up in an immutable book that is replaced as a whole.
 */
#include "feature/contacts/domain/contact_directory.h"

ContactBook::ContactBook(std::optional<ContactList> stored, std::vector<Contact> temporaryContacts)
    : list(std::move(stored))
    , temporary(std::move(temporaryContacts))
{
    const auto add = [this](const std::vector<Contact>& contacts) {
        for (const Contact& contact : contacts) {
            // If two contacts have the same number, the first one is found.
            if (const Interlocutor key = contact.interlocutor(); !m_found.contains(key))
                m_found.insert(key, &contact);
        }
    };
    // The stored list goes first, so a stored contact takes precedence over a temporary one with
    // the same key.
    if (list)
        add(list->contacts);
    add(temporary);
}

static ContactDirectory::KnownContact findIn(
    const std::shared_ptr<const ContactBook>& book, const Interlocutor& interlocutor)
{
    // Shares ownership of the book but points to the contact. If the contact isn't found, the
    // result tests as null.
    return {book, book->find(interlocutor)};
}

ContactDirectory::KnownContact ContactDirectory::find(const Interlocutor& interlocutor) const
{
    return findIn(book.value(), interlocutor);
}

Subscription ContactDirectory::followContact(
    const Interlocutor& interlocutor, Stream<KnownContact>::Listener listener) const
{
    // Must come before the subscription, which moves the listener away.
    listener(find(interlocutor));
    return m_contactChanges.subscribe(interlocutor, std::move(listener));
}

void ContactDirectory::setBook(Book next)
{
    // Keeps the old book alive for the comparisons below.
    const Book former = m_book.value();
    m_book.set(next);
    for (const Interlocutor& interlocutor : m_contactChanges.keys()) {
        const KnownContact before = findIn(former, interlocutor);
        const KnownContact now = findIn(next, interlocutor);
        // The same contact has different addresses in two books, so two known contacts are
        // compared by content. Otherwise the pointers decide: null and null are equal, while null
        // and a contact count as a change.
        if (before && now ? !(*before == *now) : before != now)
            m_contactChanges.publish(interlocutor, now);
    }
}

Subscription ContactDirectory::followPresence(
    const QString& number, Stream<ContactPresence>::Listener listener) const
{
    listener(presenceOf(number));
    return m_presenceChanges.subscribe(number, std::move(listener));
}

void ContactDirectory::setPresence(const QString& number, const ContactPresence& presence)
{
    // Creates a default entry for a new number, so a first presence equal to the default is stored
    // without an event.
    ContactPresence& stored = m_presences[number];
    if (stored == presence)
        return;
    stored = presence;
    m_presenceChanges.publish(number, presence);
    m_changedPresences.publish(number);
}

QSet<QString> ContactDirectory::unreachablePeople() const
{
    QSet<QString> unreachable;
    for (const auto& [number, presence] : m_presences.asKeyValueRange()) {
        // One of the two capabilities is enough.
        const bool isReachable
            = presence.capabilities.contains(QVCapability::capsBilateralAcquaintance)
            || presence.capabilities.contains(QVCapability::capsSameCompany);
        if (!isReachable)
            unreachable.insert(number);
    }
    return unreachable;
}

void ContactDirectory::forgetPresences()
{
    // Emptied first, so listeners already read the default presence, and the loop runs over a
    // separate copy that they can't alter.
    const QHash<QString, ContactPresence> former = std::exchange(m_presences, {});
    for (const auto& [number, presence] : former.asKeyValueRange()) {
        if (presence != ContactPresence())
            m_presenceChanges.publish(number, {});
        // Also sent for default presences, because forgetting them changes the result of
        // unreachablePeople().
        m_changedPresences.publish(number);
    }
}

std::optional<AvatarVersion> ContactDirectory::avatarOf(const QString& number) const
{
    const auto found = m_avatars.constFind(number);
    return found == m_avatars.constEnd() ? std::nullopt : std::optional(*found);
}

Subscription ContactDirectory::followAvatar(
    const QString& number, Stream<AvatarVersion>::Listener listener) const
{
    // Unlike the other follow methods, this stays silent at first if nothing is known.
    if (const auto known = avatarOf(number))
        listener(*known);
    return m_avatarChanges.subscribe(number, std::move(listener));
}

void ContactDirectory::setAvatars(QHash<QString, AvatarVersion> versions)
{
    const QHash<QString, AvatarVersion> former = std::exchange(m_avatars, std::move(versions));
    for (const QString& number : m_avatarChanges.keys()) {
        const auto known = avatarOf(number);
        // Version -1 stands for "none before". A first avatar with version 0 and empty data would
        // equal a default AvatarVersion and go unannounced. A number missing from the new versions
        // gets no event.
        if (known && former.value(number, {-1, {}}) != *known)
            m_avatarChanges.publish(number, *known);
    }
}
