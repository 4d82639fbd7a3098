#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/messaging/presence_status.h"
#include "core/messaging/protocol/enumerations.h"
#include "core/messaging/protocol/flag_set.h"
#include "feature/contacts/domain/contact.h"

#include <QHash>
#include <QSet>

// An immutable snapshot of the stored contact list and of the temporary contacts.
class ContactBook {
public:
    ContactBook() = default;
    ContactBook(std::optional<ContactList> stored, std::vector<Contact> temporaryContacts);
    ContactBook(const ContactBook&) = delete;
    ContactBook& operator=(const ContactBook&) = delete;

    const std::optional<ContactList> list; // null before the first synchronisation
    const std::vector<Contact> temporary;

    const Contact* find(const Interlocutor& interlocutor) const
    {
        return m_found.value(interlocutor);
    }

private:
    QHash<Interlocutor, const Contact*> m_found;
};

struct ContactPresence {
    PresenceStatus status = PresenceStatus::unavailable;
    QString description;
    FlagSet<QVCapability> capabilities;

    bool operator==(const ContactPresence&) const = default;
};

// The version of a person's avatar, and the value that the server sends with it.
struct AvatarVersion {
    qint64 version = 0;
    QString data;

    bool operator==(const AvatarVersion&) const = default;
};

// One event stream per key. A listener gets only the events of its key.
template <class Key, class Value>
class KeyedStream {
public:
    [[nodiscard]] Subscription subscribe(
        const Key& key, typename Stream<Value>::Listener listener) const
    {
        return m_streams[key].subscribe(std::move(listener));
    }

    void publish(const Key& key, const Value& value) const
    {
        if (const auto found = m_streams.constFind(key); found != m_streams.constEnd())
            StreamPublisher<Value>(*found).publish(value); // a copy: listeners may rehash m_streams
    }

    QList<Key> keys() const { return m_streams.keys(); }

private:
    mutable QHash<Key, StreamPublisher<Value>> m_streams;
};

// The signed-in user's contacts, with presence and avatar versions. Kept in memory for all views.
class ContactDirectory {
    using Book = std::shared_ptr<const ContactBook>;
    ValuePublisher<Book> m_book{std::make_shared<const ContactBook>()};
    StreamPublisher<QString> m_changedPresences;
    ValuePublisher<QString> m_ownName{QString()};

public:
    // Null for an unknown interlocutor. The pointer keeps the contact's ContactBook alive, so the
    // contact stays valid and unchanged when the list changes.
    using KnownContact = std::shared_ptr<const Contact>;

    const ValueStream<Book> book = m_book;
    const Stream<QString> changedPresences = m_changedPresences; // numbers of people
    const ValueStream<QString> ownName = m_ownName; // of the signed-in user; empty until known

    KnownContact find(const Interlocutor& interlocutor) const;

    // Calls the listener with the current contact at once, then after every change.
    [[nodiscard]] Subscription followContact(
        const Interlocutor& interlocutor, Stream<KnownContact>::Listener listener) const;

    // Returns `unavailable` if the server hasn't sent the person's presence.
    ContactPresence presenceOf(const QString& number) const { return m_presences.value(number); }
    // Numbers of people who can't be added to a group, because they are neither mutual contacts nor
    // colleagues. People without a known presence aren't included.
    QSet<QString> unreachablePeople() const;
    [[nodiscard]] Subscription followPresence(
        const QString& number, Stream<ContactPresence>::Listener listener) const;

    // Null if the person has no known avatar.
    std::optional<AvatarVersion> avatarOf(const QString& number) const;
    [[nodiscard]] Subscription followAvatar(
        const QString& number, Stream<AvatarVersion>::Listener listener) const;

    // Called by the code that receives packets and watches the database.
    void setBook(Book next);
    void setOwnName(const QString& name) const { m_ownName.set(name); }
    void setPresence(const QString& number, const ContactPresence& presence);
    void forgetPresences(); // called when the connection is lost
    void setAvatars(QHash<QString, AvatarVersion> versions);

private:
    KeyedStream<Interlocutor, KnownContact> m_contactChanges;
    QHash<QString, ContactPresence> m_presences;
    KeyedStream<QString, ContactPresence> m_presenceChanges;
    QHash<QString, AvatarVersion> m_avatars;
    KeyedStream<QString, AvatarVersion> m_avatarChanges;
};
