#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/messaging/presence_status.h"
#include "core/messaging/protocol/enumerations.h"
#include "core/messaging/protocol/flag_set.h"
#include "feature/contacts/domain/contact.h"

#include <QHash>
#include <QSet>

// The contact list as it is stored, and the people beside it, found by their interlocutors.
class ContactBook {
public:
    ContactBook() = default;
    ContactBook(std::optional<ContactList> stored, std::vector<Contact> others);
    ContactBook(const ContactBook&) = delete;
    ContactBook& operator=(const ContactBook&) = delete;

    const std::optional<ContactList> list; // nothing before the first synchronisation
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

// The version of a person's picture, and what the server says of it.
struct AvatarVersion {
    qint64 version = 0;
    QString data;

    bool operator==(const AvatarVersion&) const = default;
};

// Events of one value each for many keys; who follows a key hears of that one only.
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
            StreamPublisher<Value>(*found).publish(value); // a listener may follow other keys
    }

    QList<Key> keys() const { return m_streams.keys(); }

private:
    mutable QHash<Key, StreamPublisher<Value>> m_streams;
};

// What the program knows of people and group conversations while a user is signed in: contacts,
// presence and pictures' versions, in memory and for all views.
class ContactDirectory {
    using Book = std::shared_ptr<const ContactBook>;
    ValuePublisher<Book> m_book{std::make_shared<const ContactBook>()};
    StreamPublisher<QString> m_presenceNews;
    ValuePublisher<QString> m_ownName{QString()};

public:
    // Null where nothing is known. It stays as it is when the list changes.
    using KnownContact = std::shared_ptr<const Contact>;

    const ValueStream<Book> book = m_book;
    const Stream<QString> presenceNews = m_presenceNews; // whose presence has changed
    const ValueStream<QString> ownName = m_ownName; // the signed-in user's; empty until it is known

    KnownContact find(const Interlocutor& interlocutor) const;

    // A listener gets what is known now, and then every change.
    [[nodiscard]] Subscription followContact(
        const Interlocutor& interlocutor, Stream<KnownContact>::Listener listener) const;

    // Who has none is unavailable, but may never have been asked for.
    ContactPresence presenceOf(const QString& number) const { return m_presences.value(number); }
    // Whom nobody but their own contacts can add to a group. Who has no presence isn't among them.
    QSet<QString> unreachablePeople() const;
    [[nodiscard]] Subscription followPresence(
        const QString& number, Stream<ContactPresence>::Listener listener) const;

    // Nothing while there is no picture to ask for.
    std::optional<AvatarVersion> avatarOf(const QString& number) const;
    [[nodiscard]] Subscription followAvatar(
        const QString& number, Stream<AvatarVersion>::Listener listener) const;

    // For those who hear of it from the server and the database.
    void setBook(Book next);
    void setOwnName(const QString& name) const { m_ownName.set(name); }
    void setPresence(const QString& number, const ContactPresence& presence);
    void forgetPresences(); // the connection is lost
    void setAvatars(QHash<QString, AvatarVersion> versions);

private:
    KeyedStream<Interlocutor, KnownContact> m_contactChanges;
    QHash<QString, ContactPresence> m_presences;
    KeyedStream<QString, ContactPresence> m_presenceChanges;
    QHash<QString, AvatarVersion> m_avatars;
    KeyedStream<QString, AvatarVersion> m_avatarChanges;
};
