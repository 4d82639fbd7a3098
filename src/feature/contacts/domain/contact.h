#pragma once

#include "core/domain/interlocutor.h"

#ifndef Q_MOC_RUN
#include <variant>
#include <vector>
#endif

enum class ContactAttributeKind : std::uint8_t {
    showName,
    qvNumber,
    conferenceId,
    profession,
    noArchive,
    flagFriend,
    other,
};

struct ContactAttribute {
    ContactAttributeKind kind = ContactAttributeKind::other;
    qint64 id = 0;
    std::variant<QString, bool> value; // bool for `noArchive` and `flagFriend`, otherwise QString
    QString typeName = {}; // only for `other`

    bool operator==(const ContactAttribute&) const = default;
};

enum class ContactKind : std::uint8_t {
    user,
    conference,
    temporary, // a person who isn't on the contact list but is shown like a contact
};

// A person or a group conversation.
struct Contact {
    ContactKind kind = ContactKind::user;
    qint64 contactId = 0; // for a temporary contact its QV number
    std::optional<QString> externalId = {};
    std::vector<qint64> groupIds = {};
    std::vector<ContactAttribute> attributes = {};
    bool isBot = false;
    bool isFormer = false; // only old messages need this temporary contact, for its name

    // The text of the first attribute of this kind.
    std::optional<QString> text(ContactAttributeKind wanted) const;

    // The QV number of a person, or the id of a group conversation.
    QString number() const;
    Interlocutor interlocutor() const;

    // Ignores `externalId`, which no view shows.
    bool operator==(const Contact& other) const
    {
        return kind == other.kind && contactId == other.contactId && groupIds == other.groupIds
            && attributes == other.attributes && isBot == other.isBot;
    }
};

enum class ContactGroupType : std::uint8_t { special, custom };

struct ContactGroup {
    qint64 id = 0;
    QString name;
    ContactGroupType type = ContactGroupType::custom;
    std::optional<qint64> parentId;
    std::optional<qint64> order;

    bool operator==(const ContactGroup&) const = default;
};

// The id of the favourites is the same for all users.
inline constexpr qint64 favouritesGroupId = 3;

struct ContactList {
    std::vector<ContactGroup> groups;
    std::vector<Contact> contacts;
    qint64 version = 0;

    bool operator==(const ContactList&) const = default;
};

// Removes the badges (emojis) at the start of a name.
QString stripNameBadges(const QString& name);

// The first `showName` that isn't a number, or else the first `showName`. Null if there is none.
std::optional<QString> contactDisplayName(const Contact& contact);

// The display name, or the number if the name is missing or empty.
QString contactNodeLabel(const Contact& contact);
